package com.tindle.sdk.ndk;

import desktop.Surroundings;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.List;
import java.util.UUID;

/** Knows one account of each kind, and asks for no password. Everything that is shared arrives. */
public class VJMobileGamePlatform {
    private static final int ACCOUNT = 1, FACEBOOK = 3;

    // The stored login: platform, open id and token, a line each.
    private static Path file() {
        return Path.of(Surroundings.folder(), "login.txt");
    }

    public static void login(int platform, String appKey) {
        save(platform, platform == FACEBOOK ? "desktop-friend" : "desktop-player");
    }

    public static void refreshToken() {
        LoginRet last = new LoginRet();
        if (loadLastLoginInfo(last)) {
            save(last.platform, last.openId);
        } else {
            last.flag = 1;
            tell(last);
        }
    }

    private static void save(int platform, String openId) {
        LoginRet result = new LoginRet();
        try {
            Files.write(file(), List.of(Integer.toString(platform), openId, UUID.randomUUID().toString()));
            loadLastLoginInfo(result);
        } catch (IOException error) {
            result.flag = 1;
        }
        tell(result);
    }

    private static void tell(LoginRet result) {
        Surroundings.later(() -> VJPlatformSupport.OnLoginNotify(result));
    }

    public static boolean loadLastLoginInfo(LoginRet record) {
        try {
            List<String> lines = Files.readAllLines(file());
            LoginRet.TokenRet token = new LoginRet.TokenRet();
            token.type = 1;
            token.value = lines.get(2);
            token.expiration = System.currentTimeMillis() / 1000 + 86400;
            record.platform = Integer.parseInt(lines.get(0));
            record.openId = lines.get(1);
            record.tokens.add(token);
            return true;
        } catch (IOException | RuntimeException none) {
            return false;
        }
    }

    public static boolean forgetLogin() {
        try {
            return Files.deleteIfExists(file());
        } catch (IOException error) {
            return false;
        }
    }

    private static ShareRet shared(int platform, String what) {
        Surroundings.log("shares " + what);
        ShareRet result = new ShareRet();
        result.platform = platform;
        return result;
    }

    public static void share(int platform, String what) {
        ShareRet result = shared(platform, what);
        Surroundings.later(() -> VJPlatformSupport.OnShareNotify(result));
    }

    public static void shareTextIconToTindle(String title, String text, String tag, byte[] icon, int length) {
        share(ACCOUNT, "text " + title + "|" + text + "|" + tag + "|" + icon.length);
    }

    public static void shareImageToTindle(int scene, String tag, byte[] picture, int length) {
        share(ACCOUNT, "picture to " + scene + " " + tag + "|" + picture.length);
    }

    public static void VJShareToFacebook(int kind, String tag, byte[] picture, int length) {
        share(FACEBOOK, "picture " + tag + "|" + picture.length);
    }

    public static void VJSendRequestInvitationToFacebook(String title, String text) {
        share(FACEBOOK, "invitation " + title + "|" + text);
    }

    public static void initInAppSharing(String a, String b, String c, String d, String id, String e, int f) {
        // What goes to one friend has an answer of its own.
        ShareRet result = shared(ACCOUNT, "message " + String.join("|", a, b, c, d, id, e) + "|" + f);
        Surroundings.later(() -> VJPlatformSupport.OnShareCallback(result));
    }

    public static void VJLoadFacebookInfo() {
        FacebookInfo result = new FacebookInfo();
        result.userId = "desktop-friend";
        result.userName = result.name = "Friend";
        Surroundings.later(() -> VJPlatformSupport.OnFacebookInfoNotify(result));
    }

    public static void VJFeedback(String text) {
        Surroundings.log("feedback " + text);
        Surroundings.later(() -> VJPlatformSupport.OnFeedbackNotify(new CallbackFlag()));
    }

    public static boolean VJIsPlatformInstalled(int platform) {
        return platform == ACCOUNT || platform == FACEBOOK;
    }

    public static String VJPlatformInstalledVersion(int platform) {
        return VJIsPlatformInstalled(platform) ? VJGetSDKVersion() : "";
    }

    public static String VJGetSDKVersion() {
        return "1.0";
    }

    public static void VJEnableDebugLog() {}

    public static void setEnvironment(int environment) {
        Surroundings.log("environment " + environment);
    }
}
