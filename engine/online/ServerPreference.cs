namespace Quarnby.Engine;

/// <summary>A small text that the device keeps for each server. It may be read in every frame.</summary>
public sealed class ServerPreference(string name)
{
    private (string Choice, string Key) _here = ("", "");

    /// <summary>Of the chosen server; empty when there is none.</summary>
    public string Text => Prefs.GetText(Key);

    private string Key
    {
        get
        {
            if (_here.Choice != ServerLink.Choice)
                Follow();
            return _here.Key;
        }
    }

    /// <summary>Has it on disk when it returns.</summary>
    public void Keep(string text) => Prefs.Keep(Key, text);

    private void Follow()
    {
        _here = (ServerLink.Choice, KeyAt(ServerLink.ServerKey));
        // An earlier version kept it under the server's address.
        if (Prefs.GetText(KeyAt(ServerLink.AddressKey)) is { Length: > 0 } text && !Prefs.Has(_here.Key))
            Prefs.SetText(_here.Key, text);
    }

    private string KeyAt(string server) => $"{name}.{server}";
}
