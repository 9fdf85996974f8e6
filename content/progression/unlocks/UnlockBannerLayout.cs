using static Quarnby.Content.Elements;
using static Quarnby.SystemUnlockManager;

namespace Quarnby.Content;

/// <summary>The banner for what has just opened: in the middle, below the news.</summary>
internal static class UnlockBannerLayout
{
    private const float Top = 340;

    [JoinsScreen(ScreenLayer.Notices)]
    private static Rectangle Banner()
    {
        var ui = new Node("UnlockToast").Add<SystemUnlockToastUI>().With(static (GivesWayToWindows _) => { });
        ui.displays =
        [
            new(Market, Icons.Get("market")),
            new(BarrelWarehouseApp, Icons.Get("barrel")),
            new(Management, Icons.Get("management")),
            new(Contracts, Icons.Get("contract")),
            new(RigTank, Icons.Get("tank"), "unlock_name_rig_tank"),
            new(Joinery, Icons.Get("wood"), "unlock_name_joinery"),
            new(Forge, Icons.Get("metal"), "unlock_name_forge"),
            new(Petrochem, Icons.Get("research"), "unlock_name_petrochem"),
            new(AsphaltPlant, Icons.Get("factory"), "unlock_name_asphalt_plant"),
        ];
        ui.teaseableSystemIds = [.. ui.displays.Select(static display => display.systemId)];
        ui.iconImage = Icon("unlock", 44, Theme.Ink).At(Anchor.Centre);
        ui.titleText = Text("", 20, Theme.Gold, FontWeight.SemiBold);
        ui.systemNameText = Amount("", 30);
        var tile = Picture(72, 72, Theme.Gold, Theme.Corners.Tile).Holding(ui.iconImage);
        var banner = Row(18, tile, Column(0, ui.titleText, ui.systemNameText))
            .Padded(new(14, 14, 32, 14))
            .At(Anchor.Top, 0, Top)
            .Named("UnlockBanner")
            .On(
                Theme.Panel,
                Theme.Corners.Card,
                static ground => (ground.Shadow, ground.BorderWidth, ground.BorderColor) = (Theme.ToastShadow, 2, Theme.Gold)
            );
        ui.panelRoot = banner.Node;
        ui.canvasGroup = banner.Add<AlphaGroup>(static group => group.CatchesTaps = false);
        return ui.Node.Rect.Fill().Holding(banner);
    }
}
