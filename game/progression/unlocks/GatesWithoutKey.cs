using static Quarnby.SystemUnlockManager;

namespace Quarnby;

/// <summary>
/// A gate stands open while what would open it isn't built. Nothing is granted or saved for it, so it shuts by itself when
/// that class loses its mark. Strike the line then, and this class with the last.
/// </summary>
[Pending]
internal static class GatesWithoutKey
{
    private static readonly (Type Opener, string[] Ids)[] Gates = [(typeof(ResearchLabManager), [Petrochem, AsphaltPlant, Forge, Joinery])];

    private static readonly HashSet<string> Open =
    [
        .. Gates.Where(gate => gate.Opener.IsDefined(typeof(PendingAttribute), inherit: false)).SelectMany(gate => gate.Ids),
    ];

    public static bool StandsOpen(string id) => Open.Contains(id);
}
