package com.tindle.sdk.ndk;

import java.util.Vector;

public class LoginRet {
    public static class TokenRet {
        public int type;
        public String value;
        public long expiration;
    }

    public int platform;
    public int flag;
    public String openId;
    public Vector<TokenRet> tokens = new Vector<>();
}
