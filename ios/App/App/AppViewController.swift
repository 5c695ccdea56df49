import Capacitor
import UIKit

class AppViewController: CAPBridgeViewController {
    let phone = PhonePlugin()

    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(phone)
        // A swipe from the edge closes a page.
        webView?.allowsBackForwardNavigationGestures = true
    }
}

/// What no plug-in offers.
@objc(PhonePlugin)
class PhonePlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "PhonePlugin"
    let jsName = "Phone"
    let pluginMethods = [CAPPluginMethod(name: "keepOn", returnType: CAPPluginReturnPromise)]

    /// Until it is told otherwise the screen stays bright.
    @objc func keepOn(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            UIApplication.shared.isIdleTimerDisabled = call.getBool("isOn") ?? false
            call.resolve()
        }
    }

    /// The app was started by this notification. That waits until somebody listens.
    func tell(_ extras: [AnyHashable: Any]) {
        notifyListeners("tap", data: ["extras": extras], retainUntilConsumed: true)
    }
}
