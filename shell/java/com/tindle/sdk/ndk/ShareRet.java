package com.tindle.sdk.ndk;

public class ShareRet {
    public int platform;
    public int flag;
    public String desc;
}
