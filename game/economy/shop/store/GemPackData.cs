namespace Quarnby;

public sealed class GemPackData() : CurrencyPackData("com.quarnby.gems_100", "Мешочек слитков")
{
    public int gemsAmount = 100;
    public int bonusGems;

    public int TotalGems => TotalAmount;
    public override CurrencyType CurrencyKind => CurrencyType.Hard;
    public override int BaseAmount => gemsAmount;
    public override int BonusAmount => bonusGems;
}
