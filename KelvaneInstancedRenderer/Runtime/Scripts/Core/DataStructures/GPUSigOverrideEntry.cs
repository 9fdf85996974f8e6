namespace Quarnby;

/// <summary>The prototype to draw a slot with; −1 draws nothing.</summary>
public readonly record struct GPUSigOverrideEntry(uint slotIndex, int sigIdx);
