using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What is written in the air of the refinery's yard, and on its poster.</summary>
internal static class RefineryBoards
{
    private const float MetresPerUnit = 0.009f;

    public static void AddStatus(Node parent, Vector3 at, RefineryWorldStatusUI.SignMode mode, ResourceType product)
    {
        var (title, counters, status) = (Text("", 30, weight: FontWeight.Bold), Amount("", 26), Text("", 24, weight: FontWeight.SemiBold));
        var bar = Bar(12, Theme.Gold, out var fill, Theme.BarTrackOverWorld);
        Board(parent, "Status", at, Column(8, Row(16, title.Grow(), counters), status, bar).Width(380))
            .Add<RefineryWorldStatusUI>(ui =>
            {
                (ui.mode, ui.product) = (mode, product);
                (ui.titleText, ui.countersText, ui.statusText) = (title, counters, status);
                (ui.progressRoot, ui.progressFill) = (bar.Node, fill);
            });
    }

    public static void AddHubStatus(Node hub, Vector3 at)
    {
        var (title, hose, status) = (
            Text("", 30, weight: FontWeight.Bold),
            Text("", 24),
            Text("", 24, weight: FontWeight.SemiBold).Wrapping(3)
        );
        Board(hub, "Status", at, Column(8, Row(16, title.Grow(), hose), status).Width(480))
            .Add<RefineryHubStatusUI>(ui => (ui.titleText, ui.countersText, ui.statusText) = (title, hose, status));
    }

    public static void AddIntakeBay(Node bay, ParticleEmitter splash)
    {
        var status = Text("", 24, weight: FontWeight.SemiBold).Centred();
        var button = Button(ButtonStyle.Accent, 64, Icon("put", 30), Text("", 24, weight: FontWeight.SemiBold).Out(out var caption));
        var board = Board(bay, "DrainBoard", new(RefinerySite.Manifold.X, 3.2f, -3.4f), Column(12, status, button.Named("Drain")));
        bay.Add<RefineryIntakeZone>(zone =>
        {
            (zone.buttonRoot, zone.drainButton, zone.drainButtonText) = (board, button, caption);
            (zone.statusText, zone.drainFx) = (status, splash);
        });
    }

    public static void AddLoadingBay(Node bay)
    {
        var button = Button(ButtonStyle.Accent, 60, Text("", 24, weight: FontWeight.SemiBold)).Hidden();
        var board = Board(bay, "LoadBoard", new(-15, 3.4f, -4), Column(8, button));
        bay.Add<RefineryLoadingZone>(zone => (zone.panelRoot, zone.buttonTemplate) = (board, button));
    }

    /// <summary>Four steps: pay, pour, open the valve, collect.</summary>
    public static void AddPoster(Node site, Vector3 foot, RefineryRecipe recipe)
    {
        var (access, batch) = (Caption(), Caption());
        var (crude, product) = (Amount("", 34), Amount("", 34));
        var exchange = Row(8, Icon("drop", 36), crude, Icon("arrow_right", 28), Icon("fuel", 36, Theme.Gold), product);
        var steps = Row(
            16,
            Step(1, Icon("cash", 80, Theme.Good), "refinery_poster_s1", access),
            Step(2, Icon("barrel", 80), "refinery_poster_s2", Caption("refinery_poster_s2_desc")),
            Step(3, Icon("wheel", 80, Theme.Ending), "refinery_poster_s3", Caption("refinery_poster_s3_desc")),
            Step(4, exchange, "refinery_poster_s4", batch)
        );
        var face = Column(16, Words("refinery_poster_title", 48, Theme.Gold, FontWeight.Bold).Centred(), steps);
        var poster = Hang(site, "Poster", foot + RefineryYardModels.PosterMiddle, face);
        // A canvas is read against its forward direction.
        (poster.LocalRotation, poster.LocalScale) = (Maths.Yaw(180), new(0.0068f));
        poster.Add<RefineryGuidePosterUI>(ui =>
        {
            (ui.recipe, ui.accessText, ui.batchText) = (recipe, access, batch);
            (ui.batchInText, ui.batchOutText) = (crude, product);
            ui.baseCycleSeconds = RefineryRecipes.SecondsPerCycle()[0];
        });
    }

    private static Label Caption(string? key = null) => (key is null ? Text("", 21) : Words(key, 21)).Wrapping(5).Centred();

    private static Column Step(int number, Component picture, string titleKey, Label caption) =>
        Column(
                10,
                Row(0, picture).Aligned(Anchor.Centre).Height(92),
                Row(10, Amount($"{number}", 30, Theme.Gold), Words(titleKey, 26, weight: FontWeight.Bold).MaxWidth(200))
                    .Aligned(Anchor.Centre),
                caption
            )
            .Padded(14)
            .Size(264, 320)
            .On(Theme.Neutral, Theme.Corners.Card);

    private static Node Board(Node parent, string name, Vector3 at, Column face)
    {
        var board = Hang(parent, name, at, face.Padded(16).OnGlass(Theme.Corners.Card, Theme.Panel.WithAlpha(0.82f)));
        board.Add<ClearOfHud>();
        return board;
    }

    private static Node Hang(Node parent, string name, Vector3 at, Component face)
    {
        var board = new Node(name, parent) { LocalPosition = at, LocalScale = new(MetresPerUnit) };
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        board.Rect.Holding(face.At(Anchor.Centre));
        return board;
    }
}
