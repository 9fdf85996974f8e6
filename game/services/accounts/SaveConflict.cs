namespace Quarnby;

/// <summary>Two games, of which the player must choose one. Until then nothing is uploaded.</summary>
/// <param name="Choose">With true for the one on this computer.</param>
public sealed record SaveConflict(string SlotId, SaveCopy Cloud, Action<bool> Choose);
