namespace Quarnby.Wire;

/// <summary>Why a link ended. It travels as the WebSocket's close status, from 4000 up, so it is understood in every version.</summary>
public enum Farewell
{
    /// <summary>Nobody said why: the network or the other side is gone, or was never reached.</summary>
    Lost,
    OwnWish,
    Full,
    OtherVersion,
    Malformed,
    TooBig,
    TooSlow,
    NotAdmitted,

    /// <summary>The room has lost this player, or has given the seat to the same installation on a newer link.</summary>
    Unseated,

    /// <summary>Said by nobody: the certificate isn't the one that the address names.</summary>
    OtherCertificate,

    /// <summary>Said by nobody: the address names no certificate, and the server proves itself by none that the system trusts.</summary>
    UnprovenServer,
}
