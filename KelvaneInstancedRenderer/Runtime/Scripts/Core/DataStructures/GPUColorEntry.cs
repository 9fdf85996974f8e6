namespace Quarnby;

/// <summary>The colour is one of <see cref="KelvaneJobHelpers.PackColor"/>.</summary>
public readonly record struct GPUColorEntry(uint slotIndex, uint packedColor);
