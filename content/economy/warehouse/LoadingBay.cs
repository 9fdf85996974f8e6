using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Where a vehicle is loaded from the warehouse and unloaded into it. It is driven through along x.</summary>
internal static class LoadingBay
{
    private const float MetresPerUnit = 0.012f,
        Height = 5;

    /// <summary>Who halts on the line, or walks beside the vehicle, is still in.</summary>
    private const float Margin = 1;

    /// <summary>The paint on the ground is <see cref="WarehouseModels.BayMarkings"/>.</summary>
    public static WarehouseTransferZone AddTo(Node site, Vector3 middle)
    {
        var bay = new Node("LoadingBay", site) { LocalPosition = middle, Layer = Layers.IgnoreRaycast };
        var size = new Vector3(WarehouseModels.BayLength + (2 * Margin), Height, WarehouseModels.BayWidth + (2 * Margin));
        bay.AddBoxTrigger(size, new(0, Height / 2, 0));

        var open = Button(ButtonStyle.Accent, "interact_wh_transfer", "warehouse", 64).Named("OpenTransfer");
        var drainText = Text("", 24, weight: FontWeight.SemiBold);
        var drain = Button(ButtonStyle.Accent, 64, Icon("tank", 30), drainText).Named("DrainTank");
        return bay.Add<WarehouseTransferZone>(zone =>
        {
            (zone.buttonRoot, zone.openButton) = (Board(bay, open, 4.2f), open);
            (zone.drainButtonRoot, zone.drainButton, zone.drainButtonText) = (Board(bay, drain, 5.2f), drain, drainText);
        });
    }

    public static Node Board(Node bay, Button button, float height)
    {
        var board = new Node("Board", bay) { LocalPosition = new(0, height, -2.5f), LocalScale = new(MetresPerUnit) };
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        board.Rect.Holding(button.At(Anchor.Centre));
        board.Add<ClearOfHud>();
        return board;
    }
}
