namespace Quarnby;

/// <param name="percent">With its sign: 10 makes 1.1 times as much, −15 makes 0.85.</param>
public readonly record struct CharacterBonusEntry(CharacterBonusType type, float percent);
