namespace Quarnby;

/// <summary>The pill of experience, for a HUD that has no layout for it.</summary>
internal static class PlainProfessionPill
{
    private const float PillW = 500,
        PillH = 76,
        PillTop = 22;

    public static void Build(Canvas hud)
    {
        var ui = new Node("ProfessionExpHud").Add<ProfessionExpHudUI>();
        var pill = Plain.Plate("Pill", ui.Node, PartyUiBuild.HudRowColor).At(Anchor.Top, 0, PillTop).Size(PillW, PillH).Node;
        ui.pill = pill.Rect;
        ui.group = pill.Add<AlphaGroup>(static group => group.CatchesTaps = false);
        ui.accent = Plain.Plate("Accent", pill, Theme.Gold).Place(0, 0, 8, PillH);
        ui.icon = Plain.Icon(pill).Place(20, 12, 52, 52);
        ui.titleText = Plain.Text("Title", pill, 24, Theme.Text).Bold().Place(84, 8, 258, 30);
        ui.gainText = Plain.Text("Gain", pill, 24, Theme.Gold, Anchor.Right).Bold().Place(352, 8, 130, 30);
        ui.barFill = Plain.FillOf(Plain.Plate("Track", pill, Theme.BarTrack).Place(84, 47, 258, 12), "Fill", Theme.Gold);
        ui.expText = Plain.Text("Exp", pill, 18, Theme.Text2, Anchor.Right).Place(352, 40, 130, 26);
        ui.levelUpRoot = Plain.Plate("LevelUp", pill, Theme.Panel).Place(80, 38, 406, 32).Node;
        Plain.Text("Text", ui.levelUpRoot, 19, Theme.Gold).Bold().Saying("prof_hud_level_up").Fill(new(4, 0));
        hud.Holding(ui.Fill());
    }
}
