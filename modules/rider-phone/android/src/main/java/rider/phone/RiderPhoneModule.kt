package rider.phone

import android.webkit.CookieManager
import android.webkit.WebStorage
import android.webkit.WebView
import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

private const val CLAIMED = "rider.phone.CLAIMED"

/** What the app needs of the phone and no library offers. `src/platform/riderPhone.ts` tells what each call is for. */
class RiderPhoneModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("RiderPhone")

    // Each tap brings an intent of its own, and the activity keeps the last one while the scripts start anew.
    AsyncFunction<Boolean>("claimLaunch") {
      val intent = appContext.currentActivity?.intent
      val isNew = intent?.getBooleanExtra(CLAIMED, false) != true
      intent?.putExtra(CLAIMED, true)
      return@AsyncFunction isNew
    }.runOnQueue(Queues.MAIN)

    AsyncFunction("clearWebData") { promise: Promise ->
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      WebStorage.getInstance().deleteAllData()
      // All views share one cache.
      val view = WebView(context)
      view.clearCache(true)
      view.destroy()
      CookieManager.getInstance().removeAllCookies { promise.resolve() }
    }.runOnQueue(Queues.MAIN)
  }
}
