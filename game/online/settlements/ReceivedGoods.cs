namespace Quarnby;

/// <summary>Goods that this player has accepted. They are in the last car once it is certain that the sender no longer has them.</summary>
public sealed class ReceivedGoods(SettlementSaveData saved) : Settlement(saved)
{
    internal override void Pay(string outcome)
    {
        if (outcome == Saved.word)
            ReturnedGoods.ToVehicle(LocalPlayerRig.GetLastCarCargo(), Saved.goods);
    }
}
