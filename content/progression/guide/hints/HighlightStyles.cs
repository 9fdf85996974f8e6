using Id = Quarnby.FtueHighlightId;

namespace Quarnby.Content;

/// <summary>How the guide points at things. What has no line here looks as its kind does.</summary>
internal static class HighlightStyles
{
    [Resource(FtueHighlightConfig.ResourcesName)]
    private static FtueHighlightConfig Config()
    {
        var onHud = new FtueHighlightStyle(FtueHighlightPreset.HudButton) { frameShape = FtueHighlightStyle.FrameShape.RoundedRect };
        var withArrow = new FtueHighlightStyle { pointer = true };
        return new()
        {
            bubbleFontSize = 24,
            entries =
            [
                .. Styled(onHud, Id.EnterCar, Id.RefuelOffer, Id.OpenRigOffer, Id.LoadBarrel, Id.SellOffer, Id.PhoneHudButton),
                .. Styled(
                    withArrow,
                    Id.FuelPanelFill,
                    Id.RigBuyFuel,
                    Id.RigStart,
                    Id.RefinerySell,
                    Id.DealerBuy,
                    Id.BuildOffice,
                    Id.HireConfirm
                ),
            ],
        };
    }

    private static IEnumerable<FtueHighlightConfig.Entry> Styled(FtueHighlightStyle style, params Id[] ids) =>
        ids.Select(id => new FtueHighlightConfig.Entry
        {
            label = FtueHighlightIds.Label(id),
            id = id,
            style = style,
        });
}
