import Capacitor

class AppViewController: CAPBridgeViewController {
    let taps = TapsPlugin()

    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(taps)
    }
}

/// Tells the app which notification it was started by. That waits until somebody listens.
@objc(TapsPlugin)
class TapsPlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "TapsPlugin"
    let jsName = "Taps"
    let pluginMethods: [CAPPluginMethod] = []

    func tell(_ extras: [AnyHashable: Any]) {
        notifyListeners("tap", data: ["extras": extras], retainUntilConsumed: true)
    }
}
