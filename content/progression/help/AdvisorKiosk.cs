/*
 * Puts the advisor's corner on the map: the node that the player walks up to, the person standing
 * there, and the props around him. Build, People and Dress are tied to the same place by Id and
 * work apart from each other. Build makes the trigger and the sign but no figure; the figure comes
 * from People.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The old oilman at the base who knows the answers, before his kiosk and notice board.</summary>
internal static class AdvisorKiosk
{
    public static readonly PersonLook Advisor = new("worker", "shirt #B9552F, bib #3D5166, helmet #F2EEE4, hair #C9C6C0, skin #D9A27C")
    {
        Moustache = true,
        Glasses = true,
        Belly = 1.25f,
    };

    private const string Id = "advisor";

    /// <summary>
    /// Shared by the trigger's node and the figure. If one of them were moved alone, the player
    /// would be served beside an empty spot.
    /// </summary>
    private static readonly Vector3 Stand = new(0.4f, 0, 2.6f);
    private static readonly Prop Kiosk = TownProps.Kiosk with { Signs = [TownProps.OnKiosk("faq_title")], Layer = "PropsMedium" };
    private static readonly Prop Board = new(ModelRecipe.Make("notice board", BuildBoard, new()), Prop.Upright(2.6f, 2.4f, 0.3f));

    /// <summary>His figure comes with the other people, when the camera is near.</summary>
    [BuildsPlace(Id)]
    private static void Build(Node plot, Place place)
    {
        var advisor = new Node("FaqNpc", plot) { LocalPosition = Stand };
        advisor.AddSphereTrigger(0.6f);
        // Where nothing can be drawn, no sign is built and iconRoot stays null.
        advisor.Add<FaqNpc>(npc => npc.iconRoot = GraphicsSettings.CanDraw ? AddSign(advisor) : null);
        advisor.OnMap("poi_advisor", "advice", MapPoints.Work);
    }

    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [Haunts.Worker(place, Advisor, Stand.X, Stand.Z, 0) with { Serves = static () => FaqPanelUI.Instance is { IsOpen: true } }];

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        plot.Add(Kiosk, -1.6f, 0, paint: Palette.Teal.Color);
        plot.Add(Board, 2.8f, 0.9f, -14);
        plot.Add(StreetProps.Bench, -4.8f, 2.2f, 25);
        plot.Add(StreetProps.YardLamp, 5.4f, 3.6f, -70);
        plot.Add(GoodsProps.Drums, 1.2f, -1.8f, 15);
        plot.Add(PlantProps.StreetTrees[0], -5, -3.5f);
        plot.Add(PlantProps.Bushes[0], 4.6f, -2.6f);
    }

    private static Node AddSign(Node advisor)
    {
        // The canvas is laid out in screen units and scaled down: 84 units at 0.006 make a sign
        // about 0.5 across.
        var sign = new Node("Marker", advisor) { LocalPosition = new(0, 2.4f, 0), LocalScale = new(0.006f) };
        sign.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        sign.Rect.Holding(
            Area(Icon("question", 56).At(Anchor.Centre)).Size(84, 84).At(Anchor.Centre).On(Theme.Accent, Theme.Corners.Round)
        );
        return sign;
    }

    private static void BuildBoard(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(1.2f, -0.2f, 0), new(0.14f, 2.6f, 0.14f), Palette.Wood, 0.02f);
        kit.Box(new(0, 1.55f, 0), new(2.3f, 1.3f, 0.06f), Finish.Of("#B98A55"), 0.01f);
        kit.Tapered(new(0, 2.5f, 0), new(2.9f, 0.24f, 0.7f), new(0.95f, 0.1f), HouseParts.Slate, 0.02f);
        ReadOnlySpan<Finish> papers = [Palette.White, Palette.Cream, Palette.Yellow];
        // Seven papers run from -0.87 to 0.87, so they are centred on the board. Even ones hang at
        // 1.85 and odd ones at 1.28, which puts neighbours in a row 0.58 apart, more than their
        // width of 0.38. The colours repeat after three.
        for (var i = 0; i < 7; i++)
            kit.Box(new((i * 0.29f) - 0.87f, i % 2 == 0 ? 1.85f : 1.28f, 0.04f), new(0.38f, 0.46f, 0.02f), papers[i % 3].Flat, 0);
    }
}
