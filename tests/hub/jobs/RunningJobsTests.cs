using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RunningJobsTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static ConstructionHudWidget Jobs => Scenes.Find<ConstructionHudWidget>()!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Jobs_come_and_go_with_their_rows_and_are_back_after_a_restart()
    {
        Assert.Equal((false, false), (_stage.Sees("HideJobs"), _stage.Sees("ShowJobs")));
        PlayerWallet.Instance!.AddMoney(100_000);
        PlayerWallet.Instance.AddGems(900);
        BusyDay.StartBuilding(BuildingType.Office);
        BusyDay.StartRefining();
        _stage.Run(0.5);
        Assert.Equal(2, Jobs.Entries.Count);

        _stage.Restart();
        _stage.Run(0.5);
        Assert.Equal([typeof(ConstructionHudEntry), typeof(RefineryCraftHudEntry)], Jobs.Entries.Select(static e => e.GetType()));
        _stage.Tap("SpeedUp");
        _stage.PayGems();
        RefineryController.All[0].TrySetValve(RefineryController.All[0].Lines[0], open: false);
        _stage.RunFrames(2);
        Assert.Equal((0, true), (Jobs.Entries.Count, ConstructionManager.Instance!.IsOfficeBuilt));
    }

    [Fact]
    public void Driving_folds_the_list_for_the_while_and_the_player_for_good()
    {
        BusyDay.StartRefining();
        _stage.GetIn(CarEnterExit.All[0].Node);
        _stage.Run(0.5);
        Assert.Equal((false, true, "1"), (Jobs.IsListShown, _stage.Sees("ShowJobs"), Jobs.openBadgeText.Text));
        _stage.GetOut();
        _stage.Run(0.5);
        Assert.True(Jobs.IsListShown);

        _stage.OpenApp("Strip hud_jobs_hide", byGamepad: true);
        _stage.Restart();
        _stage.Run(0.5);
        Assert.Equal((false, true), (Jobs.IsListShown, _stage.Sees("ShowJobs")));
    }

    [Fact]
    public void A_new_building_comes_into_view_and_a_gamepad_turns_the_pages_and_speeds_it_up()
    {
        BusyDay.Begin(_stage);
        var list = Jobs.scrollView;
        Assert.True(list.Offset.Y > 0 && Jobs.FirstConstruction!.Node.Rect.ScreenArea.Overlaps(list.Node.Rect.ScreenArea));

        list.Offset = Vector2.Zero;
        var seen = new HashSet<JobEntry>();
        do
        {
            seen.UnionWith(Jobs.Entries.Where(entry => entry.Node.Rect.ScreenArea.Overlaps(list.Node.Rect.ScreenArea)));
            _stage.OpenApp("Strip hud_jobs_more", byGamepad: true);
        } while (list.Offset.Y > 0);
        Assert.Empty(Jobs.Entries.Except(seen));

        _stage.OpenApp("Strip build_speedup_title", byGamepad: true);
        _stage.PayGems();
        Assert.True(ConstructionManager.Instance!.HasBuilding(BuildingType.Sawmill));
    }

    [Fact]
    public void A_full_rig_says_so_also_when_the_warehouse_stands()
    {
        PlayerWallet.Instance!.AddMoney(100_000);
        BusyDay.StartBuilding(BuildingType.Warehouse).ForceComplete();
        var rig = OilRigController.All[0];
        ManagementSetup.FillPads(_stage, rig);
        Assert.True(WarehouseAutoCollector.Instance!.IsActive && rig.TryStartProduction());
        _stage.Run(0.1);
        Assert.Equal(Loc.Get("build_storage_full"), Assert.IsType<OilProductionHudEntry>(Assert.Single(Jobs.Entries)).statusText.Text);
    }

    [Theory]
    [InlineData(false, 1280, 720)]
    [InlineData(true, 1280, 720)]
    [InlineData(true, 960, 540)]
    public void With_everything_running_no_part_of_the_HUD_covers_another(bool isDriving, int width, int height)
    {
        Screen.Resize(width, height);
        BusyDay.Begin(_stage);
        if (isDriving)
            _stage.GetIn(CarEnterExit.All[0].Node);
        _stage.Run(1);
        Assert.Contains(Jobs.Entries, static entry => entry is FactoryHudEntry);
        var dock = HudLeftDock.Instance!;
        for (var order = 200; order < 206; order++)
            dock.Attach(Content.Elements.Picture(325, 52).Size(325, 52).Named($"Chip {order}").Rect, order);
        _stage.Run(1);

        var hud = dock.Node.Parent!;
        var plates = PlatesIn(hud).Append(hud.GetInChildren<ProfessionExpHudUI>()!.pill).Distinct().ToList();
        Assert.Contains(Jobs.widgetRoot.IsActive ? Jobs.widgetRoot.Rect : Jobs.openButton.Node.Rect, plates);
        Assert.Empty(
            from one in plates
            from other in plates
            where one.Node.Id < other.Node.Id && PartOf(one.Node) != PartOf(other.Node) && Overlap(one.ScreenArea, other.ScreenArea)
            select $"{PartOf(one.Node).Name} and {PartOf(other.Node).Name}"
        );

        Node PartOf(Node node) => node.Parent == hud || node.Parent == dock.Node ? node : PartOf(node.Parent!);
    }

    [Fact]
    public void Rows_whose_figures_stand_still_make_no_garbage()
    {
        BusyDay.Begin(_stage);
        var entries = Jobs.Entries.ToList();
        entries.ForEach(static entry => entry.Refresh());
        Assert.All(
            entries,
            static entry =>
            {
                var before = GC.GetAllocatedBytesForCurrentThread();
                entry.Refresh();
                Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
            }
        );
    }

    [Fact]
    public void A_time_is_told_in_its_two_largest_units() =>
        Assert.Equal(["1 h 2 min", "1 h", "1 min 1 s", "1 min", "43 s", "Done"], ((int[])[3725, 3601, 61, 60, 43, 0]).Select(JobTime.Of));

    /// <summary>The outermost pictures that are shown.</summary>
    private static IEnumerable<Rectangle> PlatesIn(Node node) =>
        !node.IsActive || node.Get<AlphaGroup>() is { Alpha: 0 } || node.Rect.Scale == Vector2.Zero ? []
        : node.Get<Image>() is { Color.A: > 0 } ? [node.Rect]
        : ((List<Node>)[.. node.Children]).SelectMany(PlatesIn);

    private static bool Overlap(Area one, Area other) =>
        Vector2.Min(one.Max, other.Max) - Vector2.Max(one.Min, other.Min) is { X: > 1, Y: > 1 };
}
