/*
 * Supplies the configuration that decides how the guide's highlights look. Config sets a default
 * for buttons, frames and texts, then lists the ids that need something else. The small methods
 * below build the styles, some on top of others: SellButton and PaperButton start from Button and
 * change a few fields. Styled turns one style and its ids into entries, so a line in the list is a
 * look and the places that share it.
 */
using Id = Quarnby.FtueHighlightId;
using Preset = Quarnby.FtueHighlightPreset;
using Shape = Quarnby.FtueHighlightStyle.FrameShape;

namespace Quarnby.Content;

/// <summary>How the guide points at things. What has no line here looks as its kind does.</summary>
internal static class HighlightStyles
{
    /// <summary>Gold is lost on a bright page, and beside its gold buttons.</summary>
    private static readonly Color OnPaper = Color.Hex("#FF7A1A");

    /// <summary>
    /// The lowest opacity that frames and texts fade to as they pulse, so that they stay readable
    /// at the faintest moment.
    /// </summary>
    private const float FaintestFrame = 0.6f,
        FaintestText = 0.7f;

    /// <summary>The frame of the gamepad's selection lies inside this.</summary>
    private const float BeyondSelection = 11;

    /// <summary>
    /// Keep an id to one line: Styled makes an entry for each mention, and nothing here merges two.
    /// GenericButton and GenericFrame have lines of their own, so they look as on paper and not
    /// like the defaults.
    /// </summary>
    [Resource(FtueHighlightConfig.ResourcesName)]
    private static FtueHighlightConfig Config() =>
        new()
        {
            bubbleFontSize = 24,
            defaultButtonStyle = Button(),
            defaultFrameStyle = new(Preset.Frame) { frameMinAlpha = FaintestFrame },
            defaultTextStyle = new(Preset.Text) { alphaBlinkMin = FaintestText },
            entries =
            [
                .. Styled(HudButton(), Id.EnterCar, Id.RefuelOffer, Id.OpenRigOffer, Id.LoadBarrel, Id.SellOffer, Id.PhoneHudButton),
                .. Styled(Button(hasArrow: true), Id.FuelPanelFill, Id.RigBuyFuel, Id.RigStart, Id.RigRepair),
                .. Styled(SellButton(), Id.RefinerySell),
                .. Styled(new(Preset.Frame) { framePadding = 10 }, Id.RefineryTrendArrow),
                .. Styled(PaperButton(hasArrow: true), Id.DealerBuy, Id.WarehouseUnloadAll),
                .. Styled(PaperButton(), Id.BuildOffice, Id.ContractAccept, Id.ContractTurnIn, Id.GenericButton),
                .. Styled(PaperButton(), Id.HireConfirm, Id.MgmtAssignDriver, Id.MgmtMarkDealer, Id.MgmtSendDelivery, Id.MgmtRepairRig),
                .. Styled(PaperCard(), Id.DealerCard, Id.DealerSelect, Id.ContractRow, Id.ContractSelect),
                .. Styled(PaperCard(), Id.MgmtStaffCard, Id.MgmtHireLandman, Id.MgmtHireDriver, Id.PhoneManagementApp, Id.GenericFrame),
            ],
        };

    /// <summary>
    /// Sets the shape alone; the rest, the lowest opacity included, stays as the preset has it.
    /// </summary>
    private static FtueHighlightStyle HudButton() => new(Preset.HudButton) { frameShape = Shape.RoundedRect };

    /// <summary>
    /// The frame lies 11 outside the button, and its corner radius grows by the same 11, from 16 to
    /// 27, so that the two curves run parallel.
    /// </summary>
    private static FtueHighlightStyle Button(bool hasArrow = false) =>
        new()
        {
            frameShape = Shape.RoundedRect,
            framePadding = BeyondSelection,
            frameCornerRadius = 16 + BeyondSelection,
            frameMinAlpha = FaintestFrame,
            scaleAmount = 0.03f,
            pointer = hasArrow,
        };

    /// <summary>From above, the arrow would cover the sum.</summary>
    private static FtueHighlightStyle SellButton()
    {
        var style = Button(hasArrow: true);
        style.pointerSide = FtueHighlightStyle.PointerSide.Bottom;
        return style;
    }

    private static FtueHighlightStyle PaperButton(bool hasArrow = false)
    {
        var style = Button(hasArrow);
        style.frameColor = style.pointerColor = OnPaper;
        return style;
    }

    /// <summary>Cards stand close together in lists, so they don't swell.</summary>
    private static FtueHighlightStyle PaperCard() =>
        new(Preset.Frame)
        {
            frameColor = OnPaper,
            frameThickness = 6,
            frameMinAlpha = FaintestFrame,
        };

    /// <summary>
    /// One entry for each id, all with the style passed in: the first line of the list gives six.
    /// The spread in Config runs the query at once.
    /// </summary>
    private static IEnumerable<FtueHighlightConfig.Entry> Styled(FtueHighlightStyle style, params Id[] ids) =>
        ids.Select(id => new FtueHighlightConfig.Entry
        {
            label = FtueHighlightIds.Label(id),
            id = id,
            style = style,
        });
}
