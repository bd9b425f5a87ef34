package desktop;

import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/** What the desktop program offers to the classes that stand in for a phone. */
public class Surroundings {
    /** The thread on which results arrive, as they would on a phone. */
    public static final ExecutorService later = Executors.newSingleThreadExecutor(task -> {
        Thread thread = new Thread(task, "phone");
        thread.setDaemon(true);
        return thread;
    });

    // On the game's thread only.
    public static native void log(String line);
    public static native void openAddress(String address);
    public static native void setClipboard(String text);
    public static native String clipboard();
    public static native String folder();

    // The one web page above the game.
    public static native void openPage();
    public static native void placePage(int x, int y);
    public static native void resizePage(int w, int h);
    public static native void showPage(boolean visible);
    public static native void closePage();

    // On any thread.
    public static native void loadPage(String address);
}
