using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the HUD says about rigs, in the column at the left.</summary>
internal static class RigHudLayout
{
    private const int ProductionOrder = 95;

    /// <summary>It shares a line of the dock with the card of the class.</summary>
    public static Button Count()
    {
        var count = Text("", 18, weight: FontWeight.Bold).Centred().But(static t => t.LineHeight = 1).Named("Count");
        var chip = Pressable(
            Column(2, Icon("rig", 22).Out(out var icon), count).Padded(new(10, 5)).Height(52).Named("RigCount"),
            ButtonStyle.Glass
        );
        chip.Node.Add<OilRigHudWidget>(ui =>
        {
            ui.countText = count;
            ui.rigIcon = icon;
            ui.infoButton = chip;
            ui.pulseTarget = count.Rect;
            ui.warningColor = Theme.CannotPay;
        });
        return chip;
    }

    [JoinsStrip(StripPlace.Chips)]
    public static StripEntry CountInStrip() => StripEntry.ForHudButton("rig", "hud_rig_count", "RigCount");

    [JoinsScreen(ScreenLayer.Hud)]
    public static Rectangle Production()
    {
        var name = Text("", 18, weight: FontWeight.SemiBold).Grow();
        var status = Text("", 16, weight: FontWeight.SemiBold);
        var bar = Bar(6, Theme.Progress, out var fill, Theme.BarTrackOverWorld);
        fill.FillAmount = 1;
        var progress = bar.Node.Add<Slider>(s => (s.FillArea, s.Tints, s.IsInteractable) = (fill.Rect, Tints.None, false));
        var facts = Row(14, Fact("barrel", out var barrels), Fact("fuel", out var fuel), Fact("repair", out var condition));
        var sign = Area(Icon("rig", 28).At(Anchor.Centre)).Size(44, 44).On(Theme.Neutral, Theme.Corners.Tile);
        var strip = Row(12, sign, Column(8, Row(8, name, status), bar, facts).Grow())
            .Padded(12)
            .OnGlass(Theme.Corners.Card)
            .Named("RigProduction")
            .Hidden();
        var item = Column(0, strip).Hidden().Node;
        var holder = Docked(item.Rect, ProductionOrder).With((StandsInForJobs rule) => rule.Item = item);
        holder.Node.Add<OilRigProductionHudWidget>(ui =>
        {
            (ui.widgetRoot, ui.progressSlider, ui.progressFill) = (strip.Node, progress, fill);
            ui.nameText = name;
            ui.statusText = status;
            ui.barrelsText = barrels;
            ui.fuelText = fuel;
            ui.conditionText = condition;
            ui.runningColor = Theme.Good;
            ui.stoppedColor = Theme.Text2OverWorld;
            ui.lowConditionColor = Theme.CannotPay;
        });
        return holder;
    }

    private static Rectangle Docked(Rectangle item, int order) =>
        Area(item).Size(0, 0).Named("RigHud").With((DocksAtLeft dock) => (dock.Item, dock.Order) = (item, order));

    private static Row Fact(string icon, out Label value) =>
        Row(5, Icon(icon, 18, Theme.Text2OverWorld), Text("", 16, weight: FontWeight.SemiBold).Out(out value));
}
