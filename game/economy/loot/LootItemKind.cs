namespace Quarnby;

public enum LootItemKind
{
    Gems,
    Money,
    Pet,
    Emote,
    Skin,
    Vehicle,
}
