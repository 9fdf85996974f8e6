namespace Quarnby;

/// <summary>Guest or account: chosen once for each server of another computer, and remembered for when that can't be reached.</summary>
public static class PlayerAccountMode
{
    private const string Guest = "guest";
    private const string Named = "account";

    private static readonly ServerPreference Mode = new("account_mode");

    /// <summary>The player is being asked.</summary>
    public static bool IsUndecided => Account.IsOnline && Account.Name is null && !HasChosenGuest;

    /// <summary>Also without a server, and before one was first reached.</summary>
    public static bool IsGuest => Mode.Text != Named && !IsUndecided;

    /// <summary>On this computer's own server nobody is asked.</summary>
    public static bool HasChosenGuest => ServerLink.IsOwnServer || Mode.Text == Guest;

    public static void ChooseGuest() => Remember(Guest);

    internal static void RememberAccount()
    {
        if (Account.Name is not null)
            Remember(Named);
    }

    private static void Remember(string mode)
    {
        if (mode == Mode.Text)
            return;
        Mode.Keep(mode);
    }
}
