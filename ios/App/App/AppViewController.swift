import Capacitor
import StoreKit
import UIKit
import WebKit

class AppViewController: CAPBridgeViewController {
    let phone = PhonePlugin()

    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(phone)
        // A swipe from the edge closes a page.
        webView?.allowsBackForwardNavigationGestures = true
        listenToAppAlone()
    }

    /// Pages of others stand in frames, and the shell would obey those as well.
    private func listenToAppAlone() {
        guard let shell = webView?.navigationDelegate as? WebViewDelegationHandler else { return }
        shell.contentController.removeScriptMessageHandler(forName: "bridge")
        shell.contentController.add(AppAlone(shell), name: "bridge")
    }
}

/// Passes on what the app itself says.
class AppAlone: NSObject, WKScriptMessageHandler {
    private weak var shell: WebViewDelegationHandler?

    init(_ shell: WebViewDelegationHandler) {
        self.shell = shell
    }

    func userContentController(_ content: WKUserContentController, didReceive message: WKScriptMessage) {
        if message.frameInfo.isMainFrame { shell?.userContentController(content, didReceive: message) }
    }
}

/// What no plug-in offers.
@objc(PhonePlugin)
class PhonePlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "PhonePlugin"
    let jsName = "Phone"
    let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "hasApp", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "keepOn", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "unfinishedPurchases", returnType: CAPPluginReturnPromise)
    ]

    /// WeChat's own code would tell it too, but must not run before the person has agreed to that.
    @objc func hasApp(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            guard let app = URL(string: call.getString("id") ?? "") else {
                call.reject("An app is known by its address.")
                return
            }
            call.resolve(["isThere": UIApplication.shared.canOpenURL(app)])
        }
    }

    /// Until it is told otherwise the screen stays bright.
    @objc func keepOn(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            UIApplication.shared.isIdleTimerDisabled = call.getBool("isOn") ?? false
            call.resolve()
        }
    }

    /// The purchases' plug-in tells of each only once, also when the page that it told has been ended since.
    @objc func unfinishedPurchases(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            let sold = SKPaymentQueue.default().transactions.filter { $0.transactionState == .purchased }
            call.resolve(["sold": sold.map { purchase in
                ["transaction": purchase.transactionIdentifier ?? "", "product": purchase.payment.productIdentifier]
            }])
        }
    }

    /// The app was started by this notification. That waits until somebody listens.
    func tell(_ extras: [AnyHashable: Any]) {
        notifyListeners("tap", data: ["extras": extras], retainUntilConsumed: true)
    }
}
