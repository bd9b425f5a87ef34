package com.component.impl;

import desktop.Surroundings;

/** Shows no pages, but reports about them as if it did. */
public class WebViewCtrl {
    private static final WebViewCtrl instance = new WebViewCtrl();

    public static WebViewCtrl getInstance() {
        return instance;
    }

    public void openWebView(String address) {
        Surroundings.log("page " + address);
        Surroundings.later.execute(() -> {
            if (doLoadURL(address)) doLoadFinished();
        });
    }

    public void removeWebView() {
        Surroundings.log("page removed");
    }

    public void setWebViewPos(int x, int y) {
        Surroundings.log("page at " + x + ", " + y);
    }

    public void setWebViewPosX(int x) {
        Surroundings.log("page at " + x);
    }

    public void setWebViewSize(int w, int h) {
        Surroundings.log("page " + w + " x " + h);
    }

    public void setVisible(boolean visible) {
        Surroundings.log("page visible " + visible);
    }

    public void browserOpenURL(String address) {
        Surroundings.openAddress(address);
    }

    private native void doLoadFinished();

    private native boolean doLoadURL(String address);
}
