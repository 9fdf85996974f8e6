namespace Quarnby.Engine;

/// <summary>Where something lies in the buffer of a batch. Matrices and harmonics come once for each slot, wind once for all.</summary>
public readonly record struct BatchRegion(BatchContent Content, int ByteOffset);
