using SDL;

namespace Quarnby.Engine;

/// <summary>Opens pages in the player's browser. A game that is stepped by hand only remembers them.</summary>
public static class Browser
{
    public static string? LastOpened { get; private set; }

    /// <summary>Only https: the system would as gladly start a program or open a file.</summary>
    public static bool CanOpen(string? address) => Read(address) is not null;

    /// <summary>False when the address is refused or no browser answers.</summary>
    public static bool Open(string? address)
    {
        if (Read(address) is not { } page || (!GameLoop.IsSteppedByHand && !SDL3.SDL_OpenURL(page)))
        {
            Log.Warning("[Browser] A page can't be opened.");
            return false;
        }
        LastOpened = page;
        return true;
    }

    private static string? Read(string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri is { Scheme: "https", UserInfo: "" } ? uri.AbsoluteUri : null;

    [AtStart(StartStage.Clean)]
    private static void Reset() => LastOpened = null;
}
