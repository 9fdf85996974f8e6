namespace Quarnby;

/// <summary>Guest or account: chosen once for each server of another computer, and remembered for when that can't be reached.</summary>
public static class PlayerAccountMode
{
    private const string Guest = "guest";
    private const string Named = "account";

    private static (string Choice, string Text) s_key;

    /// <summary>The player is being asked.</summary>
    public static bool IsUndecided => Account.IsOnline && Account.Name is null && !HasChosenGuest;

    /// <summary>Also without a server, and before one was first reached.</summary>
    public static bool IsGuest => Remembered != Named && !IsUndecided;

    /// <summary>On this computer's own server nobody is asked.</summary>
    public static bool HasChosenGuest => ServerLink.IsOwnServer || Remembered == Guest;

    private static string Remembered => Prefs.GetText(Key);

    // Asked for in every frame, so it is put together only when the server is another.
    private static string Key
    {
        get
        {
            if (s_key.Choice != ServerLink.Choice)
                s_key = (ServerLink.Choice, $"account_mode.{ServerLink.ServerKey}");
            return s_key.Text;
        }
    }

    public static void ChooseGuest() => Remember(Guest);

    internal static void RememberAccount()
    {
        if (Account.Name is not null)
            Remember(Named);
    }

    private static void Remember(string mode)
    {
        if (mode == Remembered)
            return;
        Prefs.Keep(Key, mode);
    }
}
