package brask.host;

import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Comparator;

/** A small phone: loads the library, answers its calls and calls back. It lacks several of a real one's classes and methods. */
public class Application {
    static native void setFolders(String assets, String writable);
    static native void runWithoutScreen();
    static native void applicationInit();
    static native boolean tick();
    static native void onBackground();
    static native void onForeground();

    public static void main(String[] arguments) throws Exception {
        System.load(arguments[1]);
        Path writable = Files.createTempDirectory("brask");
        try {
            setFolders(arguments[2], writable.toString());
            runWithoutScreen();
            applicationInit();
            if (arguments[0].equals("launch")) launch(writable);
            else if (arguments[0].equals("login")) login();
            else calls();
        } finally {
            try (var files = Files.walk(writable)) {
                files.sorted(Comparator.reverseOrder()).forEach(file -> file.toFile().delete());
            }
        }
    }

    static void launch(Path writable) throws Exception {
        Path oldLog = Files.writeString(writable.resolve("debug.log"), "of the last run");
        applicationInit();
        for (int i = 0; i < 5; i++) expect(true, tick());
        expect(false, Files.exists(oldLog));
        expect(1, Billing.starts);

        onBackground();
        expect(true, tick());
        onForeground();
        expect(true, tick());
        SystemHandler.JNISystemBridgeFinishRequest();
    }

    static void calls() throws Exception {
        tick();
        expect("Mia's 📱||||512|0|0|", Probe.askDevice());

        Probe.showAlert();
        expect("용사 🐉|cut \uFFFD!||OK|", AlertView.shown);
        Thread finger = new Thread(() -> {
            AlertView.onPositive();
            AlertView.onNegative();
            AlertView.onNeutral();
        });
        finger.start();
        finger.join();
        expect("", Probe.heard());
        for (int i = 0; i < 1000 && Probe.heard().length() < 3; i++) {
            Thread.sleep(10);
            tick();
        }
        expect("284", Probe.heard());

        Probe.publish("🐉\0é\uD800");
        expect("🐉\0é\uFFFD", Billing.hostGetPurchaseParams());
    }

    static void login() throws Exception {
        tick();
        Probe.logIn();
        expect(2, Activity.loginKind);
        Thread service = new Thread(() -> {
            Activity.onLoginSdkErr();
            Activity.onLoginSdkSucc("mia", "token", 5);
            Activity.onBindAccountSucc("미아", 6);
            Activity.getLoginToken("app", "code");
            Activity.onSdkSwitchAccount();
        });
        service.start();
        service.join();
        expect("java-phone|||0", Probe.identity());
        for (int i = 0; i < 1000 && !Probe.identity().endsWith("99"); i++) {
            Thread.sleep(10);
            tick();
        }
        expect("미아|token|app|99", Probe.identity());
    }

    static void expect(Object expected, Object actual) {
        if (!expected.equals(actual)) throw new AssertionError("expected " + expected + " but got " + actual);
    }
}

class DeviceInfo {
    static String getUUID() { return "java-phone"; }
    static String getDeviceName() { return "Mia's 📱"; }
    static String getDeviceModel() { throw new SecurityException(); }
    static String getGraphice() { return null; }
    static int freeSpace(boolean external) { return external ? 512 : -1; }
    static int totalSpace(boolean external) { throw new IllegalStateException(); }
}

class Activity {
    static int loginKind;

    static void loginSDK(int kind) { loginKind = kind; }

    static native void onLoginSdkSucc(String uid, String token, int kind);
    static native void onLoginSdkErr();
    static native void onSdkSwitchAccount();
    static native void onBindAccountSucc(String uid, int kind);
    static native void getLoginToken(String appId, String code);
}

class AlertView {
    static String shown;

    static void show(String title, String message, String negative, String positive, String neutral) {
        shown = String.join("|", title, message, negative, positive, neutral);
    }

    static native void onNegative();
    static native void onNeutral();
    static native void onPositive();
}

class Billing {
    static int starts;

    static void initIAP() { starts++; }

    static native String hostGetPurchaseParams();
}

class SystemHandler {
    static native void JNISystemBridgeFinishRequest();
}

class Probe {
    static native String askDevice();
    static native void showAlert();
    static native String heard();
    static native void publish(String text);
    static native void logIn();
    static native String identity();
}
