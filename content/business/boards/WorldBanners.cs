using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The twelve billboards of the world's best, each where its goods are made or sold.</summary>
internal static class WorldBanners
{
    private const float Width = 3,
        Height = 3.6f,
        HeaderHeight = 0.55f,
        AboveGround = 0.8f,
        FaceDepth = 0.085f;
    private const float UnitsPerMetre = 200;
    private static readonly Color Enamel = Color.Hex("#1F5A5E");

    /// <summary>Metres from the middle of its place, and degrees from that's heading.</summary>
    private sealed record Site(WorldStatKind Stat, string Icon, string PlaceId, float Right, float Ahead, float Turn = 0);

    private static readonly Site[] Sites =
    [
        new(WorldStatKind.OilExtracted, "barrel", "rig_first", 7, -16.5f),
        new(WorldStatKind.OilSold, "money", "refinery_sale", 17, 16),
        new(WorldStatKind.FuelRefueled, "fuel", "fuel_station", -15, -6),
        new(WorldStatKind.LogMined, "axe", "forest_seller", 10, 11),
        new(WorldStatKind.BoulderMined, "stone", "quarry_seller", 10, 11),
        new(WorldStatKind.OreMined, "pickaxe", "mine_seller", 10, 11),
        new(WorldStatKind.GoldOreMined, "ingot", "mine", 12, 37),
        new(WorldStatKind.WoodProduced, "wood", "slot_sawmill", 20, 16),
        new(WorldStatKind.StoneProduced, "cube", "slot_crusher", 20, 16),
        new(WorldStatKind.MetalProduced, "metal", "slot_smelter", 20, 16),
        new(WorldStatKind.PortTrips, "port", "export_pier", 20, 2),
        new(WorldStatKind.CasinoChipsWon, "chip", "casino", 15, 20),
    ];

    private static readonly Prop Billboard = new(
        ModelRecipe.Make("world board", BuildBillboard),
        Prop.Upright(Width + 0.3f, AboveGround + Height, 0.4f)
    )
    {
        Light = LampLight.Street with
        {
            Position = new(0, AboveGround + Height + 0.2f, 0.7f),
            Height = AboveGround + Height,
            Radius = 5,
            Halo = 0,
        },
    };

    [DressesPlace("rig_first"), DressesPlace("refinery_sale"), DressesPlace("fuel_station"), DressesPlace("forest_seller")]
    [DressesPlace("quarry_seller"), DressesPlace("mine_seller"), DressesPlace("mine"), DressesPlace("slot_sawmill")]
    [DressesPlace("slot_crusher"), DressesPlace("slot_smelter"), DressesPlace("export_pier"), DressesPlace("casino")]
    private static void PutUp(Plot plot)
    {
        var site = Sites.Single(site => site.PlaceId == plot.Place.Id);
        plot.Add(Billboard, site.Right, site.Ahead, site.Turn);
    }

    [JoinsGame]
    private static void WriteOnAll(Scene scene)
    {
        var (banners, line) = (scene.Add("WorldBanners"), WorldRatingLayout.Line(height: 40, fontSize: 26));
        (line.normalColor, line.playerColor) = (Theme.Ink.WithAlpha(0.92f), Enamel);
        foreach (var site in Sites)
        {
            var place = WorldMap.Plan.PlaceOf(site.PlaceId);
            var banner = Banner(site, line).Node;
            banner.SetPlace(
                place.Position + Vector3.Transform(new(site.Right, 0, site.Ahead), place.Rotation),
                Maths.Yaw(place.Heading + site.Turn)
            );
            banner.SetParent(banners, keepPlace: true);
        }
    }

    private static WorldLeaderboardBannerUI Banner(Site site, GlobalLeaderboardRowUI line)
    {
        var ui = new Node($"Banner {site.Stat}").Add<WorldLeaderboardBannerUI>();
        (ui.stat, ui.rowPrefab, ui.visibleDistance) = (site.Stat, line, 70);
        ui.titleText = Text("", 46, weight: FontWeight.Bold).Named("TitleText");
        ui.subtitleText = Text("", 24, Theme.Ink2, FontWeight.SemiBold).Centred().Named("SubtitleText");
        ui.ownCountText = Amount("", 64, Theme.Ink).Centred().Named("OwnCountText");
        ui.statusText = Text("", 26, Theme.Ink2).Centred().Wrapping(4).Named("StatusText");
        ui.playerLineText = Amount("", 28, Theme.Ink).Centred().Named("PlayerLineText");
        var rows = Column(4).Named("Rows");
        ui.rowContainer = rows.Node;
        var header = Row(16, Icon(site.Icon, 60, Theme.Gold), ui.titleText.Grow()).Padded(new(24, 0));
        var table = Column(8, ui.subtitleText, rows.Grow(), ui.playerLineText).Padded(new(18, 12));
        var poster = Column(12, Row(0, Icon(site.Icon, 260, Enamel)).Aligned(Anchor.Centre), ui.ownCountText, ui.statusText);
        AddFace(ui.Node, Area(header.Fill()), bottom: Height - HeaderHeight, HeaderHeight);
        ui.canvasRoot = AddFace(ui.Node, Area(poster.Width(500).At(Anchor.Centre), table.Fill()), bottom: 0, Height - HeaderHeight);
        return ui;
    }

    private static Node AddFace(Node banner, Rectangle area, float bottom, float height)
    {
        var face = area.Size(Width * UnitsPerMetre, height * UnitsPerMetre).Named("Face").Node;
        face.SetParent(banner, keepPlace: false);
        // A canvas is read against its forward direction.
        face.SetLocalPlace(new(0, AboveGround + bottom + (height / 2), FaceDepth), Maths.Yaw(180));
        face.LocalScale = new(1 / UnitsPerMetre);
        face.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        return face;
    }

    private static void BuildBillboard(ModelKit kit)
    {
        const float top = AboveGround + Height;
        kit.Block(new(0, AboveGround, 0), new(Width, Height - HeaderHeight, 0.12f), Palette.Cream.Flat, 0);
        kit.Block(new(0, top - HeaderHeight, 0), new(Width, HeaderHeight, 0.12f), new Finish(Enamel, 0.2f).Flat, 0);
        foreach (var y in (float[])[AboveGround - 0.08f, top])
            kit.Block(new(0, y, 0), new(Width, 0.08f, 0.18f), Palette.Steel, 0.01f);
        foreach (var _ in kit.BothSides())
        {
            kit.Block(new((Width / 2) + 0.07f, 0, 0), new(0.14f, top + 0.14f, 0.2f), Palette.Steel, 0.02f);
            kit.Block(new((Width / 2) + 0.07f, -0.4f, 0), new(0.45f, 0.6f, 0.55f), Palette.Concrete, 0.03f);
            kit.Block(new(0.5f, top + 0.08f, 0.3f), new(0.05f, 0.05f, 0.7f), Palette.DarkSteel, 0);
        }
        kit.Block(new(0, top + 0.05f, 0.7f), new(1.5f, 0.1f, 0.2f), Palette.DarkSteel, 0.02f);
        kit.Block(new(0, top + 0.02f, 0.7f), new(1.4f, 0.03f, 0.14f), Palette.Lit, 0);
    }
}
