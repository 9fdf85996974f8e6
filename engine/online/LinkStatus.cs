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

    /// <summary>Another server than the address means, or the same one set up anew.</summary>
    OtherCertificate,

    /// <summary>A server is there, but nothing in the address proves that it is the right one.</summary>
    IncompleteAddress,
}
