using System.Globalization;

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

    /// <summary>False when the disk doesn't have it.</summary>
    public bool Keep(string text)
    {
        Prefs.SetText(Key, text);
        return Prefs.Flush();
    }

    /// <inheritdoc cref="Keep"/>
    public bool Clear()
    {
        Prefs.Delete(Key);
        return Prefs.Flush();
    }

    private void Follow()
    {
        _here = (ServerLink.Choice, KeyAt(ServerLink.ServerKey));
        // Earlier versions kept it under the server's address, or only for the server at which the player was.
        TakeOver(KeyAt(ServerLink.AddressKey));
        TakeOver(name);
    }

    private void TakeOver(string formerKey)
    {
        if (formerKey == _here.Key || !Prefs.Has(formerKey) || Prefs.Has(_here.Key))
            return;
        Prefs.SetText(_here.Key, Prefs.GetText(formerKey, Prefs.GetInt(formerKey).ToString(CultureInfo.InvariantCulture)));
        Prefs.Delete(formerKey);
    }

    private string KeyAt(string server) => $"{name}.{server}";
}
