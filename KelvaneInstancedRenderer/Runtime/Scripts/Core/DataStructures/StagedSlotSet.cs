namespace Quarnby;

/// <summary>Some slots of one pool, a bit each. The high word is 0 as long as pools have 16 slots.</summary>
public record struct StagedSlotSet(int poolIdx, int maskLo, int maskHi = 0);
