using ResultCode = Quarnby.ApartmentService.ResultCode;

namespace Quarnby;

// A sale is marked in the save before it is sent. Whoever then finds the unit gone, its answer or a reconciliation, pays once.
public sealed partial class ApartmentManager
{
    private readonly InFlight _sellInFlight = new();

    public int SellRefund => HasApartment && !PaidWithIap ? RefundOf(PricePaid) : 0;

    private bool IsSaleBegun => IsCloudAvailable && _save.saleBegunBy == ApartmentService.MyUid;

    /// <summary>What the bank gives for a flat that cost so much.</summary>
    public static int RefundOf(int price) =>
        (int)Math.Min(Math.Round((double)(price * Math.Clamp(Balance.apartmentSellFactor, 0, 1))), int.MaxValue);

    /// <summary>False when the sale can't begin; otherwise the outcome follows in <see cref="OnSellResult"/>.</summary>
    public bool TrySell()
    {
        if (!HasApartment || PaidWithIap || !CanPurchase || !IsFullyReconciled || IsPurchasePending || IsSaleBegun)
            return false;
        var uid = ApartmentService.MyUid;
        (_save.saleBegunBy, _save.saleRefund) = (uid, SellRefund);
        if (SaveManager.Instance?.Save() != true)
        {
            ForgetSale();
            return false;
        }
        _sellInFlight.Begin();
        ApartmentService.Release(BuildingId, Unit, code => HandleSaleResult(code, uid));
        return true;
    }

    private void HandleSaleResult(ResultCode code, string uid)
    {
        _sellInFlight.End();
        if (IsDestroyed || _save.saleBegunBy != uid)
            return;
        if (code == ResultCode.Ok && IsSaleBegun)
            CompleteSale();
        else
            DoubtSale();
    }

    /// <summary>Only the index can tell whether it has happened, and what is wrong when it was refused.</summary>
    private void DoubtSale()
    {
        OnSellResult.Raise(false, 0);
        ForceReconcile();
    }

    private void CompleteSale()
    {
        var (unit, refund) = (Unit, _save.saleRefund);
        ForgetSale();
        Remember(BuildingId, unit, null);
        MoveOut(refund, deletesRecords: true);
        Report("apt_sell", unit);
        OnUnitsUpdated.Raise();
        OnSellResult.Raise(true, refund);
    }

    private void ForgetSale() => (_save.saleBegunBy, _save.saleRefund) = ("", 0);

    /// <param name="deletesRecords">Whether the published layout and the door code are this user's to delete.</param>
    private void MoveOut(int refund, bool deletesRecords)
    {
        var code = DoorCode;
        var hadLayout = _save.MoveDecorToInventory() > 0 || _save.decorVersion > 1;
        _save.ClearOwnership();
        _save.doorCode = "";
        PayBack(refund);
        QuickSave();
        if (deletesRecords && hadLayout)
            ApartmentService.DeleteDecor();
        if (deletesRecords && code.Length > 0)
            ApartmentService.DeleteDoorCode(code);
        OnDoorCodeChanged.Raise();
        OnApartmentChanged.Raise();
    }
}
