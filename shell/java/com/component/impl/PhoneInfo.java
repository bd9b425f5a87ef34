package com.component.impl;

public class PhoneInfo {
    private static final PhoneInfo instance = new PhoneInfo();

    public static PhoneInfo getInstance() {
        return instance;
    }

    public String getSysVersion() {
        return System.getProperty("os.version");
    }

    public String getProductName() {
        return "Desktop";
    }

    public String getCpuInfo() {
        return Runtime.getRuntime().availableProcessors() + " x " + System.getProperty("os.arch");
    }

    public String getMem() {
        return Runtime.getRuntime().maxMemory() / 1024 / 1024 + " MB";
    }

    public String getISP() {
        return null; // no carrier
    }

    public String getConnectTypeName() {
        return "LAN";
    }
}
