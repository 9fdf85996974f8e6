using Quarnby.Wire;

namespace Quarnby.Engine;

// Which server: this computer's own, one at an address, or none.
public static partial class ServerLink
{
    public const string Preference = "online.server";
    public const string ThisComputer = "local";
    public const string Nowhere = "none";

    private const string LastAddressPreference = "online.lastAddress";
    private const string HostPreference = "online.host.";

    /// <summary>Given by the program around the game: finds this computer's own server, starting it if need be. Null if it can't.</summary>
    public static Func<Task<ServerAddress?>>? OwnServer { get; set; }

    /// <summary>A choice that holds in place of the preference, until the player chooses anew.</summary>
    public static string? Override { get; set; }

    /// <summary><see cref="ThisComputer"/>, <see cref="Nowhere"/> or an address.</summary>
    public static string Choice { get; private set; } = Nowhere;

    /// <summary>The chosen server of another computer; null for the other two choices.</summary>
    public static ServerAddress? Address { get; private set; }

    /// <summary>The server of another computer that was chosen last; empty if none ever was.</summary>
    public static string LastAddress => Prefs.GetText(LastAddressPreference);

    public static bool HasServer => Status != LinkStatus.NoServer;
    public static bool IsOwnServer => Choice == ThisComputer;

    /// <summary>Names the server for what this device keeps about it. It is the same one while its certificate is, whatever its address.</summary>
    public static string ServerKey => Address?.Fingerprint ?? AddressKey;

    /// <summary>What earlier versions called the server.</summary>
    internal static string AddressKey => Address is { } address ? NameOf(address) : Choice;

    /// <summary>
    /// Stands for the server in saves. They come to other servers, which needn't learn its address, and to other computers, whose own
    /// server is another.
    /// </summary>
    public static string Place => PlaceOf(Choice);

    public static bool IsChoice(string text) => text is ThisComputer or Nowhere || ServerAddress.TryParse(text, out _);

    /// <summary>Keeps the choice and goes over to that server. False, and nothing changes, for a text that is no choice.</summary>
    public static bool Choose(string choice)
    {
        if (!IsChoice(choice))
            return false;
        Override = null;
        Prefs.SetText(Preference, choice);
        if (AddressOf(choice) is not null)
            Prefs.SetText(LastAddressPreference, choice);
        Prefs.Flush();
        if (choice == Choice)
            return true;
        Flush();
        GoDown(LinkStatus.NoServer);
        TakeChoice();
        StatusChanged.Raise();
        return true;
    }

    /// <summary>What <see cref="Place"/> is with that choice.</summary>
    public static string PlaceOf(string choice) =>
        InstallationSecret.Digest(
            AddressOf(choice) is { } address ? address.Fingerprint ?? NameOf(address) : choice + InstallationSecret.IdAt(choice)
        );

    /// <summary>Where this device last reached the server at that place; empty if it never did.</summary>
    public static string HostAt(string place) => Prefs.GetText(HostPreference + place);

    internal static void Begin()
    {
        AdoptSecrets();
        TakeChoice();
    }

    private static void TakeChoice()
    {
        Choice = Override ?? Prefs.GetText(Preference, ThisComputer);
        Address = AddressOf(Choice);
        Status = Address is not null || (IsOwnServer && OwnServer is not null) ? LinkStatus.Connecting : LinkStatus.NoServer;
        InstallationId = "";
        s_retryAt = 0;
        s_retrySeconds = FirstRetrySeconds;
    }

    /// <summary>
    /// Earlier versions kept a server's secret under its address. Where the game was last, the certificate is known too, and so the server
    /// finds this installation again although it has moved meanwhile.
    /// </summary>
    private static void AdoptSecrets()
    {
        foreach (var choice in (ReadOnlySpan<string>)[Prefs.GetText(Preference), LastAddress])
            if (AddressOf(choice) is { Fingerprint: { } certificate } address)
                InstallationSecret.Rename(NameOf(address), certificate);
    }

    private static void RememberHost()
    {
        if (Address is { Host: var host } && HostAt(Place) != host)
            Prefs.SetText(HostPreference + Place, host);
    }

    private static ServerAddress? AddressOf(string choice) =>
        choice is not (ThisComputer or Nowhere) && ServerAddress.TryParse(choice, out var address) ? address : null;

    private static string NameOf(ServerAddress address) => $"{address.Host}:{address.Port}";

    private static Task<ServerAddress?> FindServer() => IsOwnServer ? OwnServer!() : Task.FromResult(Address);
}
