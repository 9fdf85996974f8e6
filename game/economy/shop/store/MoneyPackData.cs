namespace Quarnby;

public sealed class MoneyPackData() : CurrencyPackData("com.quarnby.cash_10000", "Пачка долларов")
{
    public int moneyAmount = 10000;
    public int bonusMoney;

    public int TotalMoney => TotalAmount;
    public override CurrencyType CurrencyKind => CurrencyType.Soft;
    public override int BaseAmount => moneyAmount;
    public override int BonusAmount => bonusMoney;
}
