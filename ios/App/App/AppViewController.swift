import Capacitor

class AppViewController: CAPBridgeViewController {
    let phone = PhonePlugin()

    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(phone)
        // A swipe from the edge closes a page.
        webView?.allowsBackForwardNavigationGestures = true
    }
}

/// What no plug-in offers: which notification the app was started by. That waits until somebody listens.
@objc(PhonePlugin)
class PhonePlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "PhonePlugin"
    let jsName = "Phone"
    let pluginMethods: [CAPPluginMethod] = []

    func tell(_ extras: [AnyHashable: Any]) {
        notifyListeners("tap", data: ["extras": extras], retainUntilConsumed: true)
    }
}
