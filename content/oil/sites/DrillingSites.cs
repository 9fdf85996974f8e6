using static Quarnby.Content.Elements;
using static Quarnby.Content.RigTemplate;

namespace Quarnby.Content;

/// <summary>The places where new rigs can be built.</summary>
internal static class DrillingSites
{
    private const float BoardWidth = 460,
        BoardMetresPerUnit = 0.011f,
        BoardHeight = 7;
    private const int PocketCount = 4;

    private static readonly Vector3 RigSpot = new(1, 0, -7);

    private static DrillingSiteData Standard => Resources.Load<DrillingSiteData>("Oil/Sites/Standard")!;

    [Resource("Oil/Sites/Standard")]
    private static DrillingSiteData MakeStandard() =>
        new()
        {
            oilRigPrefab = Resources.Load<Node>(RigTemplate.Name),
            // Each pocket is felt in most of its quarter, so that walking brings warmer and colder ground.
            scanPeakRadius = 8,
            // Together more than what the missions for further rigs pay for each.
            scoutCost = 1500,
            landCost = 28_500,
            buildCost = 60_000,
        };

    /// <summary>The board at the drive is where the player acts; stakes, bore and building site answer too.</summary>
    [BuildsPlace("site")]
    public static void Build(Node plot, Place place)
    {
        var site = Part(plot, "DrillingSite", SurveyModels.Board, new((place.Drive?.Right ?? 6) + 2, 0, (place.Depth / 2) - 1.5f)).Linked();
        Solid(site, new(0, 1.2f, 0.05f), new(2, 2.4f, 0.2f));
        var spot = new Node("RigSpot", site);
        spot.SetPlace(plot.ToWorld(RigSpot), Maths.Then(Maths.Yaw(6), plot.Rotation));
        var aside = new Node("Aside", plot) { LocalPosition = new(-18, 0, 11) };
        site.Add<DrillingSiteController>(s =>
        {
            (s.siteId, s.siteData, s.rigSpawnPoint) = (place.Id, Standard, spot);
            (s.emptyMarker, s.scoutedMarker) = (AddStakes(site, plot), Marker(spot, "TestBore", SurveyModels.TestBore));
            s.landOwnedMarker = Marker(spot, "GroundWork", SurveyModels.GroundWork);
            s.mapPoi = plot.OnMap(MapPOIType.DrillingSite);
            s.constructionVisual = AddWorks(spot, s, aside);
            AddPockets(s, plot, int.Parse(place.Id.AsSpan(place.Id.Length - 2)));
            AddScrub(s.emptyMarker!, plot, place);
            AddProgress(s, spot);
        });
        Solid(site.FindDeep("TestBore")!, new(0, 1, 0), new(1.6f, 2, 1.6f));
    }

    private static Node AddStakes(Node site, Node plot)
    {
        var stakes = Marker(site, "Stakes", SurveyModels.Stakes);
        stakes.SetPlace(plot.Position, plot.Rotation);
        Solid(stakes, new(0, 1.5f, 0), new(0.2f, 3, 0.2f));
        return stakes;
    }

    /// <summary>One in each quarter of the plot, elsewhere on every site. Oil has seeped up beside them.</summary>
    private static void AddPockets(DrillingSiteController site, Node plot, int number)
    {
        for (var i = 0; i < PocketCount; i++)
        {
            var (sin, cos) = MathF.SinCos(((number * PocketCount) + i) * 2.4f);
            var at = new Vector3((i % 2 == 0 ? -12 : 12) + (4 * cos), 0, (i < 2 ? -8 : 8) + (3 * sin));
            var pocket = new Node("Pocket", site.emptyMarker!.Parent!);
            pocket.SetPlace(plot.ToWorld(at), plot.Rotation);
            site.depositPockets.Add(pocket);
            var seep = Part(site.emptyMarker!, "Seep", SurveyModels.Seep, default).Linked();
            seep.SetPlace(plot.ToWorld(at + new Vector3(sin, 0, -cos)), Maths.Yaw(number * 50 * (i + 1)));
        }
    }

    /// <summary>Grows until somebody finds oil, away from the pockets and the drive.</summary>
    private static void AddScrub(Node stakes, Node plot, Place place)
    {
        const int most = 14;
        for (var i = 0; i < most && GraphicsSettings.CanDraw; i++)
        {
            var (x, z) = (Patches.Dice((int)place.Position.X, i, 83), Patches.Dice((int)place.Position.Z, i, 84));
            var at = new Vector3((x - 0.5f) * (place.Width - 3), 0, (z - 0.5f) * (place.Depth - 3));
            if (MathF.Abs(at.X) < 17.5f && at.Z > -13.5f)
                continue;
            var scrub = Part(stakes, "Scrub", PlantProps.Bushes[i % 2].Model, default).Linked();
            scrub.SetPlace(plot.ToWorld(at), Maths.Yaw(i * 80));
        }
    }

    private static Node AddWorks(Node spot, DrillingSiteController site, Node aside)
    {
        var works = new Node("Works", spot) { IsActive = false };
        Part(works, "Ground", SurveyModels.GroundWork, default);
        var crane = Part(works, "Crane", CraneModel.Tracks, new(-6.6f, 0, -1));
        Solid(crane, new(0, 1.3f, 0), new(3.6f, 2.6f, 4.8f));
        var top = Part(crane, "Top", CraneModel.Upper, new(0, CraneModel.TurntableHeight, 0));
        Solid(Part(works, "Pipes", SiteModels.PipeStack, new(-8.5f, 0, 8.2f), 15), new(0, 0.55f, 0), new(6.2f, 1.1f, 2.3f));
        Solid(Part(works, "Hut", SiteModels.Hut, new(17, 0, 7), -90), new(0, 1.5f, 0), new(6.3f, 3, 2.6f));
        // As large as the rig will be: nobody stands inside when it is finished.
        Solid(works, new(0, 1.4f, -0.6f), new(2.7f, 2.8f, 9));
        Solid(works, new(2.2f, 0.8f, 4.4f), new(0.8f, 1.6f, 0.8f));

        var jack = PumpJackModel.MakeTemplate();
        jack.SetParent(works, keepPlace: false);
        works.Add<ClearsGround>(c => c.Aside = aside);
        works.Add<SiteWorks>(w =>
        {
            w.Site = site;
            w.CraneTop = top;
            w.OverRig = 82;
            w.ToPipes = -95;
            foreach (var part in jack.Children)
                w.Parts.Add(part);
        });
        return works;
    }

    private static void AddProgress(DrillingSiteController site, Node spot)
    {
        var time = Text("", 26, weight: FontWeight.SemiBold);
        var plate = Column(
                12,
                Row(12, Icon("build", 30, Theme.Gold), time.Grow()),
                Bar(12, Theme.Progress, out var fill, Theme.BarTrackOverWorld)
            )
            .Padded(new(20, 16))
            .Width(BoardWidth)
            .At(Anchor.Centre)
            .OnGlass(Theme.Corners.Card, Theme.HudButton);
        var board = new Node("Progress", spot)
        {
            LocalPosition = new(0, BoardHeight, 0),
            LocalScale = new(BoardMetresPerUnit),
            IsActive = false,
        };
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        Billboard.Ensure(board, Billboard.Mode.LookAtCamera);
        board.Rect.Holding(plate);
        board.Add<ClearOfHud>();
        (site.progressBarObject, site.progressFillImage, site.progressTimeText) = (board, fill, time);
    }

    private static Node Marker(Node parent, string name, Model model)
    {
        var marker = Part(parent, name, model, default).Linked();
        marker.IsActive = false;
        return marker;
    }
}
