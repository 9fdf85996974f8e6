namespace Quarnby;

/// <summary>Keeps the player's own keys for driving.</summary>
public static class Veltra_RebindSaveLoad
{
    private const string Key = "rebinds";

    public static void Save()
    {
        if (Veltra_InputActions.Instance is { } driving)
            Prefs.SetText(Key, driving.inputActions.SaveOverrides());
    }

    public static void Load()
    {
        if (Veltra_InputActions.Instance is { } driving && Prefs.GetText(Key) is { Length: > 0 } saved)
            driving.inputActions.LoadOverrides(saved);
    }
}
