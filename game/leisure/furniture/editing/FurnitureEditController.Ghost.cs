namespace Quarnby;

// The ghost: a piece on its way to a place.
public sealed partial class FurnitureEditController
{
    private const float QuadLift = 0.02f;

    private Node? _ghost,
        _ghostQuad;
    private PlacedItem _ghostPlace;
    private int _movingSlot = -1;

    public FurnitureItemData? GhostItem { get; private set; }
    public bool GhostValid { get; private set; }

    public static void PlaceQuad(Node quad, FurnitureGrid grid, int x, int z, int w, int d, Color color)
    {
        quad.SetPlace(grid.AreaToWorld(x, z, w, d) + new Vector3(0, QuadLift, 0), grid.Node.Rotation);
        quad.LocalScale = new(grid.CellSize * w, 1, grid.CellSize * d);
        quad.IsActive = true;
        FurnitureGhost.SetColor(quad, color);
    }

    public void BeginPlace(FurnitureItemData? item)
    {
        if (!IsActive || item is null)
            return;
        CancelGhost();
        Deselect();
        if (HasGhost)
            Become(EditState.Idle);
        if (Decor.PlacedCount >= Decor.Cap)
            Refuse(FurnitureTexts.Limit(Decor.Cap));
        else if (Decor.GetPrefab(item) is { } model)
            ShowGhost(EditState.Placing, item, model, FirstPlaceFor(item));
        else
            Refuse(FurnitureTexts.NoModel);
    }

    public void MoveSelected()
    {
        if (State == EditState.Selected)
            BeginMoveSelected();
    }

    /// <summary>The piece is only hidden: it keeps its cells until the new place is confirmed.</summary>
    public void BeginMoveSelected()
    {
        if (HasGhost || SelectedItem is not { } item || Decor.GetPrefab(item) is not { } model)
            return;
        _movingSlot = SelectedSlot;
        Decor.InstanceAt(_movingSlot)?.Node.IsActive = false;
        _selectQuad?.IsActive = false;
        ShowGhost(EditState.Moving, item, model, Decor.Placed[_movingSlot]);
    }

    public void Rotate()
    {
        if (HasGhost)
            MoveGhost(_ghostPlace.grid, _ghostPlace.x, _ghostPlace.z, _ghostPlace.rot + 1);
        else if (State == EditState.Selected)
            RotateSelected();
    }

    /// <summary>After a refusal the ghost stays, for another try.</summary>
    public void ConfirmGhost()
    {
        if (State == EditState.Moving)
            ConfirmMove();
        else if (State == EditState.Placing)
            ConfirmPlacing();
    }

    public void CancelCurrent()
    {
        var moved = _movingSlot;
        CancelGhost();
        if (State == EditState.Moving)
            Select(moved);
        else if (State == EditState.Placing)
            Become(EditState.Idle);
        else
            Deselect();
    }

    private PlacedItem FirstPlaceFor(FurnitureItemData item)
    {
        if (Decor.FindFreeSpot(item, 0, out var gridIndex, out var x, out var z))
            return new(item.no, gridIndex, x, z, 0);
        Toast(Loc.GetOr("furn_edit_no_place", "Нет свободного места — уберите что-нибудь"));
        var first = Decor.Grids[0];
        return new(item.no, first.GridIndex, first.SizeX / 2, first.SizeZ / 2, 0);
    }

    private void ShowGhost(EditState state, FurnitureItemData item, Node model, PlacedItem place)
    {
        _ghost = FurnitureGhost.MakeGhost(model, Node);
        GhostItem = item;
        _ghostPlace = place;
        _followsMouse = false;
        UpdateGhostPose();
        Become(state);
    }

    private void MoveGhost(int gridIndex, int x, int z, int rot)
    {
        var (place, wasValid) = (new PlacedItem(_ghostPlace.no, gridIndex, x, z, rot), GhostValid);
        if (place.SamePlace(_ghostPlace))
            return;
        _ghostPlace = place;
        UpdateGhostPose();
        if (GhostValid != wasValid)
            OnStateChanged.Raise();
    }

    /// <summary>To that lowest cell, or as near as the grid's edges let it.</summary>
    private void MoveGhostWithin(FurnitureGrid grid, int x, int z)
    {
        GhostItem!.FootprintFor(_ghostPlace.rot, out var w, out var d);
        x = Math.Clamp(x, 0, Math.Max(0, grid.SizeX - w));
        z = Math.Clamp(z, 0, Math.Max(0, grid.SizeZ - d));
        MoveGhost(grid.GridIndex, x, z, _ghostPlace.rot);
    }

    private void UpdateGhostPose()
    {
        if (_ghost is null || GhostItem is not { } item || Decor.GridByIndex(_ghostPlace.grid) is not { } grid)
            return;
        ApartmentDecorManager.Pose(_ghost, item, _ghostPlace, grid);
        item.FootprintFor(_ghostPlace.rot, out var w, out var d);
        GhostValid = grid.CanPlace(_ghostPlace.x, _ghostPlace.z, w, d, _movingSlot) && (_movingSlot >= 0 || Decor.PlacedCount < Decor.Cap);
        var color = GhostValid ? FurnitureGhost.ValidColor : FurnitureGhost.InvalidColor;
        FurnitureGhost.SetColor(_ghost, color);
        PlaceQuad(_ghostQuad ??= FurnitureGhost.CreateQuad("GhostFootprint", Node, color), grid, _ghostPlace.x, _ghostPlace.z, w, d, color);
    }

    private void ConfirmMove()
    {
        var (slot, at) = (_movingSlot, _ghostPlace);
        if (!Decor.TryMove(slot, at.grid, at.x, at.z, at.rot))
        {
            Refuse(FurnitureTexts.Blocked);
            return;
        }
        CancelGhost();
        GameSfx.Play2D("pack_unload");
        Toast(Loc.GetOr("furn_edit_moved", "Переставлено"));
        Select(slot);
    }

    private void ConfirmPlacing()
    {
        var (at, stars) = (_ghostPlace, FurnitureTexts.StarsCount(Decor.Comfort));
        var result = Decor.TryPlace(GhostItem, at.grid, at.x, at.z, at.rot, allowBuy: true, out var paid);
        var message = FurnitureTexts.PlaceResult(Decor, result, GhostItem, paid);
        if (result != ApartmentDecorManager.PlaceResult.Ok)
        {
            Refuse(message);
            return;
        }
        Toast(message);
        GameSfx.Play2D(FurnitureTexts.StarsCount(Decor.Comfort) > stars ? "building_upgrade" : "pack_unload");
        CancelGhost();
        Become(EditState.Idle);
    }

    /// <summary>A piece that was being moved is shown again. The state is the caller's to set.</summary>
    private void CancelGhost()
    {
        _ghost?.Destroy();
        _ghostQuad?.IsActive = false;
        if (_movingSlot >= 0)
            Decor.InstanceAt(_movingSlot)?.Node.IsActive = true;
        _ghost = null;
        _movingSlot = -1;
        (GhostItem, GhostValid) = (null, false);
    }
}
