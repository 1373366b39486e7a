import UIKit
import WebKit
import Capacitor

/// The web view hands on the calls of every frame, and hosted pages stand in frames: only the app may use the plugins.
private final class MainFrameHandler: NSObject, WKScriptMessageHandler {
    private let bridge: WKScriptMessageHandler

    init(for bridge: WKScriptMessageHandler) {
        self.bridge = bridge
    }

    func userContentController(_ controller: WKUserContentController, didReceive message: WKScriptMessage) {
        guard message.frameInfo.isMainFrame else { return }
        bridge.userContentController(controller, didReceive: message)
    }
}

class AppViewController: CAPBridgeViewController {
    override func capacitorDidLoad() {
        let bridgeHandler = (bridge as! CapacitorBridge).webViewDelegationHandler
        let content = bridgeHandler.contentController
        content.removeScriptMessageHandler(forName: "bridge")
        content.add(MainFrameHandler(for: bridgeHandler), name: "bridge")
    }
}

class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    var window: UIWindow?

    func scene(_ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions) {
        guard let windowScene = scene as? UIWindowScene else { return }

        window = UIWindow(windowScene: windowScene)
        window?.rootViewController = AppViewController()
        window?.makeKeyAndVisible()

        SceneDelegateProxy.shared.scene(scene, willConnectTo: session, options: connectionOptions)
    }

    func scene(_ scene: UIScene, openURLContexts URLContexts: Set<UIOpenURLContext>) {
        SceneDelegateProxy.shared.scene(scene, openURLContexts: URLContexts)
    }

    func scene(_ scene: UIScene, continue userActivity: NSUserActivity) {
        SceneDelegateProxy.shared.scene(scene, continue: userActivity)
    }
}
