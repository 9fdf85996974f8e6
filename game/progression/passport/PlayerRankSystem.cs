namespace Quarnby;

[Unplaced("Ranks gave way to professions; it holds nothing and does nothing.")]
public sealed class PlayerRankSystem : Component;
