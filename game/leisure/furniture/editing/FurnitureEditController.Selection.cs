namespace Quarnby;

// The placed piece that is selected, and what can be done with it.
public sealed partial class FurnitureEditController
{
    private readonly SecondTap _sell = new();
    private Node? _selectQuad;

    /// <summary>−1 for none.</summary>
    public int SelectedSlot { get; private set; } = -1;
    public FurnitureItemData? SelectedItem => SelectedSlot < 0 ? null : Decor.ItemAt(SelectedSlot);

    /// <summary>Sell was pressed once, and waits for the second press.</summary>
    public bool SellConfirmPending => _sell.IsArmed;

    /// <summary>Also looks at it.</summary>
    public void SelectPlaced(int slot)
    {
        if (!IsActive || !Decor.HasSlot(slot))
            return;
        CancelGhost();
        Select(slot);
        FocusOn(slot);
    }

    public void Select(int slot)
    {
        if (!IsActive || !Decor.HasSlot(slot))
        {
            Deselect();
            return;
        }
        SelectedSlot = slot;
        _sell.Disarm();
        UpdateSelectQuad();
        Become(EditState.Selected);
    }

    public void Deselect()
    {
        var had = SelectedSlot >= 0;
        SelectedSlot = -1;
        _sell.Disarm();
        _selectQuad?.IsActive = false;
        if (had)
            Become(State == EditState.Selected ? EditState.Idle : State);
    }

    public void StoreSelected()
    {
        if (State != EditState.Selected)
            return;
        var slot = SelectedSlot;
        Deselect();
        if (Decor.TryStore(slot))
            Toast(FurnitureTexts.Stored);
    }

    /// <summary>The first time it only asks.</summary>
    public void SellSelected()
    {
        if (State != EditState.Selected || SelectedItem is not { CanSell: true })
            return;
        if (!_sell.Tap(within: sellConfirmSeconds))
        {
            OnStateChanged.Raise();
            return;
        }
        var slot = SelectedSlot;
        Deselect();
        if (Decor.TrySell(slot, out var refund))
            Toast(FurnitureTexts.Sold(refund));
    }

    private void RotateSelected()
    {
        var at = Decor.Placed[SelectedSlot];
        if (Decor.TryMove(SelectedSlot, at.grid, at.x, at.z, at.rot + 1))
            UpdateSelectQuad();
        else
            Refuse(FurnitureTexts.Blocked);
    }

    private void UpdateSelectQuad()
    {
        var (at, color) = (Decor.Placed[SelectedSlot], FurnitureGhost.SelectColor);
        if (SelectedItem is not { } item || Decor.GridByIndex(at.grid) is not { } grid)
            return;
        item.FootprintFor(at.rot, out var w, out var d);
        PlaceQuad(_selectQuad ??= FurnitureGhost.CreateQuad("SelectFootprint", Node, color), grid, at.x, at.z, w, d, color);
    }
}
