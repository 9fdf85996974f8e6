namespace Quarnby;

/// <summary>Three texts on a plate, for a scene that has no layout for its banners.</summary>
internal static class PlainVehicleBanner
{
    private const float SectionWidth = 110,
        SectionHeight = 56,
        MetresPerUnit = 0.0085f;

    public static Node Build(Node parent)
    {
        var canvas = new Node("CargoCanvas") { LocalScale = new(MetresPerUnit) };
        canvas.Add<Canvas>(static c => c.IsInWorld = true);
        var plate = new Node("BG", canvas);
        plate.Add<Row>().Padded(new(6, 0)).At(Anchor.Centre);
        plate.Add<Image>(static ground => (ground.Color, ground.CatchesTaps) = (Theme.HudRow, false));
        (plate.Rect.FitsWidth, plate.Rect.FitsHeight) = (true, true);
        canvas.Add<VehicleWorldBannerUI>(ui =>
        {
            (ui.cargoText, ui.fuelText, ui.conditionText) = (Section(plate, 0), Section(plate, 1), Section(plate, 2));
            ui.cargoSection = ui.cargoText.Node;
            ui.fuelSection = ui.fuelText.Node;
            ui.conditionSection = ui.conditionText.Node;
        });
        canvas.SetParent(parent, keepPlace: false);
        return canvas;
    }

    private static Label Section(Node plate, int index) =>
        new Node($"Section{index}", plate)
            .Add<Label>(static text => (text.FontSize, text.MinFontSize, text.Align) = (40, 20, TextAlign.Centre))
            .Size(SectionWidth, SectionHeight);
}
