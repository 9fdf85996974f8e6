using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;

namespace Quarnby.Engine;

/// <summary>A small window of the system, for what the game can't say in a window of its own.</summary>
public static class SystemMessage
{
    /// <summary>A Linux desktop without zenity may have nothing but Latin letters for such a window.</summary>
    public static bool CanShow(string text) => !OperatingSystem.IsLinux() || text.All(static letter => letter <= 'ÿ') || HasZenity;

    private static bool HasZenity =>
        Environment.GetEnvironmentVariable("PATH")?.Split(':').Any(static folder => File.Exists(Path.Combine(folder, "zenity"))) ?? false;

    /// <summary>Returns when the player has closed it. Where there is no display, the console has it.</summary>
    public static unsafe void Show(string title, string text)
    {
        Console.Error.WriteLine(text);
        try
        {
            SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, text, null);
        }
        // SDL itself may be what is missing.
        catch (Exception failure) when (failure is DllNotFoundException or BadImageFormatException)
        {
            if (OperatingSystem.IsWindows())
                _ = ShowWithoutSdl(0, text, title, 0);
            else if (HasZenity)
                Process.Start("zenity", ["--info", "--no-markup", "--title", title, "--text", text]).WaitForExit();
        }
    }

    [DllImport("user32", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    private static extern int ShowWithoutSdl(nint owner, string text, string title, uint kind);
}
