package desktop;

import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/** What the desktop program offers to the classes that stand in for a phone. */
public class Surroundings {
    private static final ExecutorService phone = Executors.newSingleThreadExecutor(task -> {
        Thread thread = new Thread(task, "phone");
        thread.setDaemon(true);
        return thread;
    });

    /** Does it on the thread on which results arrive, as they would on a phone. The game waits for them. */
    public static void later(Runnable task) {
        long awaited = await();
        phone.execute(() -> {
            try {
                task.run();
            } finally {
                arrived(awaited);
            }
        });
    }

    private static native long await();
    private static native void arrived(long awaited);

    // On the game's thread only.
    public static native void log(String line);
    public static native void openAddress(String address);
    public static native void setClipboard(String text);
    public static native String clipboard();
    public static native String folder();

    // The local server, which also takes orders.
    public static native boolean hasOperator();
    public static native void tellOperator(String order);

    // The one web page above the game.
    public static native void openPage();
    public static native void placePage(int x, int y);
    public static native void resizePage(int w, int h);
    public static native void fillPage();
    public static native void showPage(boolean visible);
    public static native void closePage();

    // On any thread.
    public static native void loadPage(String address);
}
