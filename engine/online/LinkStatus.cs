namespace Quarnby.Engine;

public enum LinkStatus
{
    /// <summary>No server is set, or this computer's own can't be started.</summary>
    NoServer,

    /// <summary>The first attempt is under way. During later ones, the status still says why the last one failed.</summary>
    Connecting,
    Up,
    Unreachable,
    Full,
    OtherVersion,
}
