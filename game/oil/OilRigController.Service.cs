namespace Quarnby;

public sealed partial class OilRigController
{
    private const int RepairExp = 20;

    /// <summary>The same for a scratch as for a wreck.</summary>
    public int GetRepairCostPreview() => NeedsRepair ? Maths.Round(repairCost * TalentManager.RigRepairMult) : 0;

    public bool TryRepair()
    {
        if (!NeedsRepair) return false;
        if (PlayerWallet.Instance is not { } wallet)
        {
            Log.Error("PlayerWallet.Instance is null!", this);
            return false;
        }
        if (!wallet.TrySpendMoney(GetRepairCostPreview())) return false;
        GrantExp(RepairExp);
        Repair();
        return true;
    }

    /// <summary>It doesn't start by itself afterwards.</summary>
    private void Repair()
    {
        currentCondition = maxCondition;
        PlaySound("rig_repair");
        OnRepaired.Raise(this);
    }
}
