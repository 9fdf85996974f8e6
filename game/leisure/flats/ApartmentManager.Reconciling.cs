/*
 * Compares the save with the server's index for the present user and makes the save follow it.
 * Reconcile begins a numbered pass, which first settles a pending reset release or guest transfer
 * and otherwise reads the index; FollowIndex and VerifyOwnership then confirm, restore or clear
 * the flat. Every answer goes through GoesOn, which drops those of ended passes and ends the pass
 * on failure. Frame begins another pass while _reconciled is false and _nextReconcileAt has come.
 * FinishReconcile hands over to a pending claim, or else to the snapshot, the door code and the
 * layout.
 */
namespace Quarnby;

// After each load and change of user the server is asked whose the flat is. Nothing is bought or sold before it has said so.
public sealed partial class ApartmentManager
{
    private readonly InFlight _reconciling = new();
    private bool _reconciled;
    /// <summary>
    /// Set when the user may not purchase: the pass then ended without asking the index, so it
    /// doesn't count as a full one and nothing can be bought or sold on it.
    /// </summary>
    private bool _reconciledReadOnly;
    private string _reconciledUid = "";
    private double _nextReconcileAt;
    /// <summary>
    /// Goes up when a pass begins and again when it ends. A pass that began as 5 leaves 6 behind,
    /// so an answer that still carries 5 is dropped.
    /// </summary>
    private int _releaseGeneration;

    private readonly record struct Pass(int Generation, string Uid);

    public bool IsReconciled => _reconciled;

    /// <summary>
    /// The uid is compared at each call, so a change of user takes effect at once, before Frame has
    /// noticed it.
    /// </summary>
    private bool IsFullyReconciled => _reconciled && !_reconciledReadOnly && _reconciledUid == ApartmentService.MyUid;

    // Indoors the layout is the decor manager's.
    private bool MayTakeLayout => !IsDestroyed && HasApartment && CanPurchase && !ApartmentSession.IsOwner;

    /// <summary>
    /// If Reconcile can't begin now, for instance before the save is loaded, the cleared flag and
    /// time let Frame begin as soon as it can.
    /// </summary>
    public void ForceReconcile()
    {
        (_reconciled, _nextReconcileAt) = (false, 0);
        Reconcile();
    }

    public void Reconcile()
    {
        if (_reconciling.IsOn || !_loaded || !IsCloudAvailable)
            return;
        var pass = new Pass(++_releaseGeneration, ApartmentService.MyUid);
        if (!CanPurchase)
        {
            MarkReconciled(pass.Uid, readOnly: true);
            ReadUnitsIfWanted();
            return;
        }
        _reconciled = false;
        _reconciling.Begin();
        // The flat that belongs to this server has to be in place before the index is compared
        // with the save.
        FindHome();
        if (!_save.IsEmpty)
            ApartmentResetRelease.Cancel(pass.Uid);
        // Both detours change what the server holds, so they end in BeginAgain, and a new pass
        // reads the index afterwards.
        if (ApartmentResetRelease.IsPendingFor(pass.Uid))
            ApartmentResetRelease.TryProcess(released => BeginAgain(pass, released));
        else if (GuestApartmentTransfer.IsPendingFor(pass.Uid))
            GuestApartmentTransfer.TryProcess(transferred => BeginAgain(pass, transferred));
        else
            ApartmentService.ReadIndex((ok, bid, unit) => FollowIndex(pass, ok, bid, unit));
    }

    private void NoticeOtherUser()
    {
        // A read-only result also lapses once the same user may purchase, because the index was
        // never read for it.
        if (_reconciledUid != ApartmentService.MyUid || (_reconciledReadOnly && CanPurchase))
            _reconciled = false;
    }

    private void FollowIndex(Pass pass, bool ok, string bid, int unit)
    {
        if (!GoesOn(pass, ok))
            return;
        if (unit > 0 && bid.Length > 0)
        {
            ApartmentService.ReadUnit(bid, unit, (wasRead, record) => VerifyOwnership(pass, wasRead, bid, unit, record));
            return;
        }
        // No index while a sale is marked means that the release got through and only its answer
        // was lost, so the refund is paid now. CompleteSale also clears the ownership, and the
        // check of HasApartment below then finds nothing.
        if (IsSaleBegun)
            CompleteSale();
        else
            PlaceUnproven("", 0, 0);
        if (HasApartment)
            MoveOut(refund: 0, deletesRecords: false); // sold on another device, or another user's
        FinishReconcile(pass.Uid);
    }

    private void VerifyOwnership(Pass pass, bool wasRead, string bid, int unit, ApartmentUnitJson? record)
    {
        if (!GoesOn(pass, wasRead))
            return;
        // The index is still there, so the sale hasn't happened. TrySell refuses while the mark
        // stands, so it has to go before the flat can be offered again.
        if (IsSaleBegun)
            ForgetSale();
        if (record?.o != pass.Uid)
        {
            HandleLostApartment(pass, bid, unit, record?.o);
            return;
        }
        // This may bring in a resting flat that matches the record, with its price and furniture.
        // Only if Holds still fails is one rebuilt from the record.
        PlaceUnproven(bid, unit, record.ts);
        if (!Holds(bid, unit))
            RestoreFromIndex(bid, unit, record);
        FinishReconcile(pass.Uid);
    }

    private void RestoreFromIndex(string bid, int unit, ApartmentUnitJson record)
    {
        var paidWithIap = record.p == 1;
        // What was paid is in no record; today's price stands in for it.
        var price = paidWithIap || bid != Building.buildingId ? 0 : GetUnitPrice(unit);
        _save.SetOwnership(bid, unit, SinceOrNow(record.ts), price, paidWithIap);
        SyncEntitlementFromLedger();
        // The claim for this flat has been fulfilled, so it goes without a refund.
        if (Claim.buildingId == bid && Claim.unit == unit)
            Claim.Clear();
        ReplaceDoorCode("");
        Remember(bid, unit, record);
        QuickSave();
        OnApartmentChanged.Raise();
    }

    // The refund comes before the index goes: once that is gone, nothing tells a lost flat from one that was sold elsewhere.
    private void HandleLostApartment(Pass pass, string bid, int unit, string? currentOwner)
    {
        Log.Warning(
            $"[ApartmentManager] Квартира {bid}/{unit} по индексу больше не наша "
                + $"(владелец «{currentOwner ?? "нет"}») — освобождена как брошенная или вручную"
        );
        // Paid once, even if the index can't be deleted and the next pass comes here again:
        // MoveOut has cleared the ownership by then, so Holds is false.
        if (Holds(bid, unit))
        {
            // Read before MoveOut, after which there is no flat and SellRefund is 0.
            var refund = SellRefund;
            MoveOut(refund, deletesRecords: true);
            Report("apt_lost", unit);
            PostApartmentLostNews(unit, refund);
        }
        ApartmentService.DeleteIndex(code => BeginAgain(pass, code == ApartmentService.ResultCode.Ok));
    }

    private static void PostApartmentLostNews(int unit, int refund) =>
        NewsFeedManager.Instance?.Post(
            NewsCategory.Self,
            NewsImportance.High,
            Loc.GetOr("apt_lost_title", "Квартира освобождена"),
            Loc.GetOr(
                "apt_lost_body",
                "Вы не заходили в игру больше {0} дней, и квартира №{1} освобождена для других игроков. Мебель перенесена на склад, возвращено ${2}.",
                ApartmentService.AbandonedGuestDays,
                unit,
                refund
            )
        );

    private void FinishReconcile(string uid)
    {
        MarkReconciled(uid, readOnly: false);
        (_save.server, _save.user) = (ServerLink.Place, uid);
        AnnounceEntitlementIfChanged();
        if (IsPurchasePending)
            RetryPendingClaim();
        else
        {
            PublishSnapshotIfNeeded(force: false);
            EnsureDoorCode();
            SyncDecorFromCloud();
        }
        ReadUnitsIfWanted();
    }

    private void SyncDecorFromCloud()
    {
        if (!MayTakeLayout)
            return;
        var uid = ApartmentService.MyUid;
        ApartmentService.ReadDecor(
            uid,
            (ok, found, published) =>
            {
                // Asked again, because the player may have gone indoors, moved out or changed user
                // while the layout was being read.
                if (!ok || !MayTakeLayout || uid != ApartmentService.MyUid)
                    return;
                // Published 5 against 3 here is taken over; published 3 against 5 here marks the
                // layout as unpublished; equal versions change nothing. If none is published, any
                // layout here is marked. An earlier mark is kept.
                if (found && published.decorVersion > _save.decorVersion)
                    TakeLayout(published);
                else
                    _save.decorDirty |= found ? published.decorVersion < _save.decorVersion : _save.decor.Length > 0;
            }
        );
    }

    /// <summary>By way of the storage, so that what stood only here isn't lost and what lay in storage here isn't doubled.</summary>
    private void TakeLayout(ApartmentService.DecorInfo published)
    {
        // With one chair standing here, one in storage and two in the published layout, the move
        // makes two in storage and the loop takes both out again.
        _save.MoveDecorToInventory();
        var (storage, placed) = (new FurnitureInventory(), new List<PlacedItem>());
        storage.Load(_save.furnitureOwned);
        FurnitureDecor.Parse(published.items, placed);
        foreach (var item in placed)
            storage.TryTake(item.no);
        _save.decor = published.items;
        _save.decorVersion = published.decorVersion;
        _save.furnitureOwned = storage.Serialize();
        // It was arranged in this flat, whichever this save has seen last.
        _save.decorLayout = Tier?.interiorScene ?? _save.decorLayout;
        FurnitureDecor.ComputeFromString(_save.decor, FurnitureCatalog.Instance, out _save.comfortCached, out _save.furnitureValueCached);
        QuickSave();
        OnApartmentChanged.Raise();
    }

    /// <summary>An answer to a pass that was given up, or made for another user, describes what is no longer so.</summary>
    private bool GoesOn(Pass pass, bool ok)
    {
        if (IsDestroyed || pass.Generation != _releaseGeneration)
            return false;
        if (pass.Uid != ApartmentService.MyUid)
            EndPass();
        else if (!ok)
            RetryLater();
        // EndPass and RetryLater switch this off, so true is left only for a successful answer to
        // the running pass of the present user.
        return _reconciling.IsOn;
    }

    private void BeginAgain(Pass pass, bool ok)
    {
        if (!GoesOn(pass, ok))
            return;
        // Reconcile returns at once while a pass is on, so the old one has to end first.
        EndPass();
        Reconcile();
    }

    private void RetryLater()
    {
        EndPass();
        _nextReconcileAt = Time.RealNow + ReconcileRetrySeconds;
    }

    private void EndPass()
    {
        _reconciling.End();
        _releaseGeneration++;
    }

    private void MarkReconciled(string uid, bool readOnly)
    {
        EndPass();
        (_reconciled, _reconciledReadOnly, _reconciledUid) = (true, readOnly, uid);
    }

    private void ReadUnitsIfWanted()
    {
        if (readUnitsOnStart)
            RefreshUnits(force: false);
    }
}
