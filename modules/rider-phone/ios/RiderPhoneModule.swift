import ExpoModulesCore
import WebKit

/// What the app needs of the phone and no library offers. `src/platform/riderPhone.ts` tells what each call is for.
public class RiderPhoneModule: Module {
  // The system's note of how the process was started lasts as long as the process, while the scripts may start anew.
  private static var isLaunchClaimed = false

  public func definition() -> ModuleDefinition {
    Name("RiderPhone")

    AsyncFunction("claimLaunch") { () -> Bool in
      let isNew = !RiderPhoneModule.isLaunchClaimed
      RiderPhoneModule.isLaunchClaimed = true
      return isNew
    }.runOnQueue(.main)

    AsyncFunction("clearWebData") { @MainActor () async throws in
      await WKWebsiteDataStore.default().removeData(
        ofTypes: WKWebsiteDataStore.allWebsiteDataTypes(),
        modifiedSince: .distantPast
      )
    }
  }
}
