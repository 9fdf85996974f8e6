using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window of the fuel stations: the pump at the left, canisters at the right.</summary>
internal static class FuelStationLayout
{
    private const float Width = 1120,
        Height = 636,
        PumpWidth = 676,
        AmountWidth = 412;

    private static readonly Color Sky = Color.Hex("#3F6C92"),
        Sand = Color.Hex("#B79A63");

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("FuelStationPanel").Add<FuelStationPanelUI>();
        var body = Row(24, Pump(ui).Width(PumpWidth), Shop(ui).Grow()).Padded(24).But(static row => row.ExpandsHeight = true);
        return ui.Around(Window("fuel", "gas_station_title", body, Width, Height, MoneyOwned()));
    }

    private static Column Pump(FuelStationPanelUI ui)
    {
        ui.minusButton = IconButton("minus", 96).Named("Minus");
        ui.plusButton = IconButton("plus", 96).Named("Plus");
        ui.litersText = Text("", 44, weight: FontWeight.Bold).Centred().Named("Liters");
        ui.priceText = Text("", 24, weight: FontWeight.SemiBold).Centred().Named("Price");
        ui.tankText = Text("", 20, Theme.Text2).Centred().Named("InTank");
        var amount = Row(16, ui.minusButton, Column(6, ui.litersText, ui.priceText).Width(AmountWidth), ui.plusButton)
            .WithAmountKeys(ui.minusButton, ui.plusButton);
        ui.refuelButton = Button(ButtonStyle.Accent, "fuel_refuel", "fuel", 96).Named("Refuel");
        ui.fullTankButton = ActionButton("gauge", out ui.fullTankButtonLabel, size: 22).Named("FullTank");
        ui.fuelSourceButton = ActionButton("wallet", out ui.fuelSourceLabel, size: 22).Named("FuelSource");
        return Column(
            16,
            Column(20, amount, Column(8, Level(ui), ui.tankText)).Padded(new(20, 24)).Aligned(Anchor.Centre).Grow().OnCard(),
            ui.fuelSourceButton,
            ui.fullTankButton,
            ui.refuelButton
        );
    }

    /// <summary>What is in the tank, and what comes to it.</summary>
    private static Image Level(FuelStationPanelUI ui)
    {
        var bar = Bar(14, Theme.Progress, out var after);
        ui.tankBar = Picture(0, 0, Theme.Text, Theme.Corners.Round).Named("Tank").Fill().But(static fill => fill.FillKind = ImageFill.Bar);
        ui.selectionBar = after;
        return bar.Holding(ui.tankBar);
    }

    private static Column Shop(FuelStationPanelUI ui)
    {
        ui.canisterPrefab = Resources.Load<Node>("Cargo/Canister");
        ui.canisterButton = Pressable(
                Row(
                        0,
                        Text("", 20, weight: FontWeight.SemiBold)
                            .But(static t => (t.Align, t.Wraps, t.MaxLines) = (TextAlign.Centre, true, 2))
                            .Grow()
                            .But(label => ui.canisterButtonLabel = label)
                    )
                    .Padded(new(16, 0))
                    .Height(72),
                ButtonStyle.Neutral
            )
            .Named("Canister");
        var photo = Area(Picture(0, 0).Fill(24).Named("Photo").With(static (CanisterPhoto _) => { }))
            .On(Sky, Theme.Corners.Card, static sky => sky.LowerColor = Sand);
        ui.businessButton = Button(ButtonStyle.Neutral, "gas_panel_title", "company").Named("Business");
        return Column(16, photo.Grow(), ui.canisterButton, ui.businessButton);
    }
}
