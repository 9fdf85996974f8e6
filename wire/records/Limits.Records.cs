namespace Quarnby.Wire;

// What the database takes. Lengths of texts count UTF-16 units.
public static partial class Limits
{
    public const int PathsPerUpdate = 8;
    public const int StepsPerPath = 8;
    public const int ListenersPerLink = 32;
    public const int SaveLength = 1024 * 1024;

    /// <summary>How far the time in a new push key may lie behind the server's.</summary>
    public static readonly TimeSpan PushKeyTolerance = TimeSpan.FromMinutes(5);

    /// <summary>How far ahead of it. Games follow the server's clock, and lines of the future would hide all others till then.</summary>
    public static readonly TimeSpan PushKeyLead = TimeSpan.FromSeconds(5);

    /// <summary>By how much an address may make the server's disk fuller, whatever it writes there. A large school's saves are a third of it.</summary>
    public static readonly Rate StoredBytes = new(4_000_000, TimeSpan.FromDays(1), burst: 32_000_000);

    /// <summary>
    /// For all players of an address: reading a whole save costs the server as much as a hundred other requests. A school that starts its
    /// games at once asks for some hundreds, and a game that is refused plays on and asks again later.
    /// </summary>
    public static readonly Rate SavesRead = new(5, TimeSpan.FromSeconds(1), burst: 500);

    public static readonly Rate ChatLines = new(1, TimeSpan.FromSeconds(1), burst: 10);
    public static readonly Rate Letters = new(30, TimeSpan.FromDays(1));
    public static readonly Rate Settlements = new(1, TimeSpan.FromSeconds(1), burst: 100);
    public static readonly Rate Complaints = new(10, TimeSpan.FromHours(1));
    public static readonly Rate BugReports = new(1, TimeSpan.FromMinutes(1));

    /// <summary>For all newcomers of an address together.</summary>
    public static readonly Rate NewcomersFlats = new(4, TimeSpan.FromDays(1), burst: 6);

    /// <summary>For all players of an address, newcomers or not: nobody gets the whole house by patience.</summary>
    public static readonly Rate Flats = new(1, TimeSpan.FromDays(1), burst: 20);

    /// <summary>Counted for the address too.</summary>
    public static readonly Rate DoorCodes = new(10, TimeSpan.FromMinutes(1));
}
