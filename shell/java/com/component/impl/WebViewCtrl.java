package com.component.impl;

import com.morvel.pay.android.ndk.VJMobilePaymentPlatform;
import desktop.Surroundings;

/** The page itself is drawn by the desktop program. */
public class WebViewCtrl {
    private static final WebViewCtrl instance = new WebViewCtrl();

    public static WebViewCtrl getInstance() {
        return instance;
    }

    public void openWebView(String address) {
        if (VJMobilePaymentPlatform.takes(address)) return;
        Surroundings.log("page " + address);
        Surroundings.openPage();
        Surroundings.later(() -> {
            if (doLoadURL(address)) Surroundings.loadPage(address);
        });
    }

    public void removeWebView() {
        Surroundings.log("page removed");
        Surroundings.closePage();
    }

    public void setWebViewPos(int x, int y) {
        Surroundings.log("page at " + x + ", " + y);
        Surroundings.placePage(x, y);
    }

    public void setWebViewPosX(int x) {
        Surroundings.log("page at " + x);
    }

    public void setWebViewSize(int w, int h) {
        Surroundings.log("page " + w + " x " + h);
        Surroundings.resizePage(w, h);
    }

    public void setVisible(boolean visible) {
        Surroundings.log("page visible " + visible);
        Surroundings.showPage(visible);
    }

    public void browserOpenURL(String address) {
        Surroundings.openAddress(address);
    }

    private native void doLoadFinished();

    private native boolean doLoadURL(String address);
}
