using SDL;

namespace Quarnby.Engine;

/// <summary>The text that the player copies from one program to another.</summary>
public static class Clipboard
{
    private static string s_own = "";

    public static string Text
    {
        // Without a window there is no common one, and the game keeps its own.
        get => SDL3.SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0 ? SDL3.SDL_GetClipboardText() ?? "" : s_own;
        set
        {
            s_own = value;
            if (SDL3.SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0)
                SDL3.SDL_SetClipboardText(value);
        }
    }
}
