namespace Quarnby;

/// <param name="percent">Above zero it raises, below it lowers.</param>
public readonly record struct ItemBuffBonus(CharacterBonusType type, float percent);
