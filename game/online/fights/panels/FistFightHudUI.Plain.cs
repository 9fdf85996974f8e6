using static Quarnby.PartyUiBuild;

namespace Quarnby;

// Where the HUD comes from, and the plain form for a game without the layout.
public sealed partial class FistFightHudUI
{
    public static FistFightHudUI BuildFallback(Node parent)
    {
        var ui = new Node("FistFightHud").Add<FistFightHudUI>().Fill();
        var fight = ui.fightRoot = CreateRect("Fight", ui.Node).Fill().Node;
        var top = Plain.Plate("Top", fight, HudRowColor).At(Anchor.Top, 0, 24).Size(1180, 120).Node;
        (ui.myBlock, ui.oppBlock) = (PlainPlate("Me", top, Anchor.Left), PlainPlate("Opponent", top, Anchor.Right));
        ui.timerText = PlainText("Timer", top, 44).Size(160, 80);
        ui.centerText = PlainText("Countdown", fight, 150).At(Anchor.Centre, 0, 130).Size(900, 220);
        ui.resultText = PlainText("Result", ui.Node, ResultFontSize).Wrapping().At(Anchor.Centre, 0, 108).Size(1400, 300);
        ui.dodgeButton = PlainAction("Dodge", fight, ButtonDodge, "ff_btn_dodge", 160).At(Anchor.BottomRight, 330, 90);
        ui.blockButton = PlainAction("Block", fight, ButtonBlock, "ff_btn_block", 160).At(Anchor.BottomRight, 90, 360);
        ui.lightButton = PlainAction("Light", fight, ButtonLight, "ff_btn_light", 230).At(Anchor.BottomRight, 55, 85);
        ui.forfeitButton = Plain.Button("Forfeit", fight, ButtonDanger, 26, out var label).At(Anchor.TopRight, 30, 170).Size(200, 70);
        label.Saying("ff_btn_forfeit");
        ui.AddKeys();
        ui.Node.SetParent(parent, keepPlace: false);
        return ui;
    }

    /// <summary>For a layout: gives each button its keys, and shows them on a cap if the button holds one.</summary>
    public void AddKeys()
    {
        Add(lightButton, Key.MouseLeft, Key.GamepadWest);
        Add(blockButton, Key.MouseRight, Key.GamepadLeftShoulder);
        Add(dodgeButton, Key.Space, Key.GamepadSouth);
        Add(forfeitButton, Key.Q, Key.GamepadDown);

        static void Add(Component? button, Key key, Key gamepadKey)
        {
            button?.Add<HeldKey>(held => (held.Key, held.GamepadKey) = (key, gamepadKey));
            if (button?.Get<ButtonKey>() is { } cap)
                (cap.Key, cap.GamepadKey, cap.IsHintOnly) = (key, gamepadKey, true);
        }
    }

    private static FistFightHudUI? Ensure()
    {
        if (Instance is { } built)
            return built;
        if (PartyUiBuild.ResolveHudCanvas() is not { } hud)
        {
            Log.Warning("[FistFight] HUD-канвас не найден — HUD боя не построен");
            return null;
        }
        if (FistFightConfig.Get().hudPrefab?.Invoke() is not { } layout)
            return BuildFallback(hud.Node);
        if (layout.Get<FistFightHudUI>() is not { HasRequiredRefs: true } ui)
        {
            Log.Warning("[FistFight] В корне hudPrefab нет FistFightHudUI или пусты обязательные ссылки — HUD собран кодом.");
            return BuildFallback(hud.Node);
        }
        ui.Fill().Node.SetParent(hud.Node, keepPlace: false);
        return ui;
    }

    private static Label PlainText(string name, Node parent, float size) =>
        Plain.Text(name, parent, size, TextMain, Anchor.Centre).Bold().At(Anchor.Centre);

    private static FighterPlateUI PlainPlate(string name, Node top, Anchor side)
    {
        var plate = CreateRect(name, top).At(side, 20).Size(480, 100).Add<FighterPlateUI>();
        plate.nick = Plain.Text("Nick", plate.Node, 26, TextMain, side).Bold().Place(0, 0, 480, 32);
        plate.hpFill = Bar("Hp", FighterPlateUI.HpColor, y: 38, height: 30);
        plate.staminaFill = Bar("Stamina", FighterPlateUI.StaminaColor, y: 74, height: 14);
        return plate;

        Image Bar(string bar, Color color, float y, float height)
        {
            var track = Plain.Plate(bar, plate.Node, BarTrack).At(Anchor.Centre, 0, 50 - y - (height / 2)).Size(480, height);
            track.Rect.Angle = side == Anchor.Right ? 180 : 0;
            return Plain.FillOf(track, "Fill", color);
        }
    }

    private static FistFightHoldButton PlainAction(string name, Node parent, Color color, string key, float diameter)
    {
        var disc = CreateImage(name, parent, color, raycast: true, PartyUiSprites.Circle).Size(diameter, diameter);
        PlainText("Label", disc.Node, diameter * 0.16f).Saying(key).Fill();
        return disc.Add<FistFightHoldButton>();
    }
}
