/*
 * Adds the manager of the vehicle banners to a scene and hands it a template built in code.
 * Template makes a canvas that stands in the world, with one glass plate holding three sections
 * for cargo, fuel and condition. Section returns the node of each and passes out its label, and
 * both go into VehicleWorldBannerUI, which can then reach them without searching by name.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The look of the banners above the player's vehicles.</summary>
internal static class VehicleBanners
{
    private const float MetresPerUnit = 0.006f;

    [JoinsGame]
    public static void AddTo(Scene scene) =>
        scene.Add("VehicleBanners").Add<VehicleCargoWorldUIManager>(static manager => manager.bannerPrefab = Template());

    private static Node Template()
    {
        // The scale turns units of the interface into metres: the plate, 52 units high, becomes
        // about 0.31 m.
        var banner = new Node("Banner") { LocalScale = new(MetresPerUnit) };
        banner.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        var ui = banner.Add<VehicleWorldBannerUI>();
        var plate = Row(18).Padded(new(16, 0)).Height(52).At(Anchor.Centre).OnGlass(color: Theme.HudButton);
        // OnGlass must come first, since the image read here is taken for granted.
        plate.Get<Image>()!.CatchesTaps = false;
        ui.cargoSection = Section(plate, "Cargo", "box", out ui.cargoText);
        ui.fuelSection = Section(plate, "Fuel", "fuel", out ui.fuelText);
        ui.conditionSection = Section(plate, "Condition", "repair", out ui.conditionText);
        banner.Rect.Holding(plate);
        banner.Add<ClearOfHud>();
        return banner;
    }

    private static Node Section(Row plate, string name, string icon, out Label text)
    {
        var section = Row(6, Icon(icon, 26, Theme.Text2OverWorld), Amount("", 26).Named(name + "Text").Out(out text))
            .Named(name + "Section");
        plate.Holding(section);
        return section.Node;
    }
}
