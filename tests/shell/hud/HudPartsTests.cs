using System.Globalization;

namespace Quarnby.Tests;

public sealed class HudPartsTests : IDisposable
{
    private readonly Run _run = new(withGame: true);
    private readonly Node _canvas;

    public HudPartsTests() => _canvas = _run.Scene.Add("Canvas").Add<Canvas>().Node;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void The_dock_keeps_its_order_whatever_comes_first_and_makes_room_for_the_driver()
    {
        var carUi = new Node("CarUI", _canvas) { IsActive = false };
        var dock = new Node("Dock", _canvas).Add<HudLeftDock>();
        dock.Content.PlaceAt(Anchor.TopLeft, 24, 380);
        Rectangle Chip(string name) => new Node(name, _canvas).Rect;
        var first = Chip("a0");
        dock.Attach(Chip("150"), 150);
        dock.Attach(Chip("-100"), -100);
        dock.Attach(first, 0);
        dock.Attach(Chip("b0"), 0);
        string Order() => string.Join(" ", Enumerable.Range(0, dock.Node.ChildCount).Select(i => dock.Node.Child(i).Name));
        Assert.Equal("-100 a0 b0 150", Order());
        dock.Attach(first, 200);
        Assert.Equal("-100 b0 150 a0", Order());

        Run.Frames(20);
        Assert.Equal(420, dock.Content.Height);
        carUi.IsActive = true;
        Run.Frames(20);
        Assert.Equal((true, 220), (dock.IsCompact, dock.Content.Height));
    }

    [Fact]
    public void The_docks_items_give_way_while_something_stands_in_the_corner()
    {
        var dock = new Node("Dock", _canvas).Add<HudLeftDock>();
        dock.Content.PlaceAt(Anchor.TopLeft, 24, 380);
        Rectangle[] chips = [new Node("upper", _canvas).Rect, new Node("lower", _canvas).Rect];
        foreach (var (order, chip) in chips.Index())
            dock.Attach(chip.Size(100, 100), order);
        var corner = new Node("corner", _canvas).Rect.Size(200, 550).At(Anchor.BottomLeft);
        corner.Node.Add<StandsBelowDock>();
        Run.Frames(2);
        Assert.Equal([Vector2.One, Vector2.Zero], chips.Select(static chip => chip.Scale));
        corner.Node.IsActive = false;
        Run.Frames(2);
        Assert.Equal([Vector2.One, Vector2.One], chips.Select(static chip => chip.Scale));
    }

    [Fact]
    public void A_price_turns_red_and_back_with_what_the_player_owns()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        var wallet = _run.Scene.Add("Wallet").Add<PlayerWallet>();
        var warehouse = _run.Scene.Add("Warehouse").Add<ResourceWarehouse>();
        warehouse.SetCapacity(100);
        wallet.SetMoney(1000);
        Content.Elements.CostChips(out var chips, resources: 1).Node.SetParent(_canvas, keepPlace: false);
        chips.Begin();
        chips.SetMoney(1500);
        chips.SetGems(0);
        chips.AddResource(ResourceType.Wood, 5);
        chips.AddResource(ResourceType.Stone, 5);
        Assert.False(chips.gemsChip!.Node.IsActive);
        Assert.Equal("$1,500", chips.moneyChip!.amountText!.Text);
        Assert.True(chips.HasNonMoneyShortage());
        Assert.Equal(chips.moneyChip.notEnoughColor, chips.moneyChip.amountText.Color);

        wallet.AddMoney(500);
        warehouse.AddResource(ResourceType.Wood, 5);
        Assert.False(chips.HasNonMoneyShortage());
        Assert.Equal(
            [chips.moneyChip.enoughColor, chips.moneyChip.enoughColor],
            [chips.moneyChip.amountText.Color, chips.resourceChips[0]!.amountText!.Color]
        );
    }

    [Theory]
    [InlineData(45, false, "45")]
    [InlineData(45, true, "0:45")]
    [InlineData(125, false, "2:05")]
    [InlineData(3725, true, "1:02:05")]
    public void A_countdown_is_as_short_as_it_can_be(int seconds, bool alwaysMinutes, string shown) =>
        Assert.Equal(shown, BuffHudIconUI.FormatTimer(seconds, alwaysMinutes));

    [Theory]
    [InlineData(7.5f, "10 м")]
    [InlineData(12.5f, "10 м")]
    [InlineData(994.9f, "995 м")]
    [InlineData(995, "1.0 км")]
    [InlineData(12345, "12.3 км")]
    public void Distances_are_round(float metres, string shown)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Assert.Equal(shown, PartyUiBuild.FormatDistance(metres));
    }

    [Fact]
    public void Parts_built_in_code_are_where_panels_look_for_them()
    {
        var button = PartyUiBuild.CreateButton(
            "Ok",
            _canvas,
            PartyUiBuild.ButtonAccent,
            "Fine",
            24,
            PartyUiBuild.Font,
            out var ground,
            out var label
        );
        PartyUiBuild.TopStrip(button.Node.Rect, 40, -10);
        Assert.Equal((ground, label), (button.Node.Get<Image>(), button.Node.Find("Label")!.Get<Label>()));
        Assert.Equal((button.Node.Rect.Size, _canvas.Rect.Width), (label.Rect.Size, label.Rect.Width));

        var bar = PartyUiBuild.CreateBar("Bar", _canvas, 8, PartyUiBuild.Gold, out var fill);
        bar.Rect.ExtraSize = new(200, 8);
        PartyUiBuild.SetBarFill(fill, 0.25f);
        Assert.Equal(new(50, 8), fill.Rect.Size);
        PartyUiBuild.CreateAvatar("Face", _canvas, 60, Color.White, out var portrait);
        Assert.Equal("Face/Mask/Portrait", $"{portrait.Node.Parent!.Parent!.Name}/{portrait.Node.Parent.Name}/{portrait.Node.Name}");
        Assert.Same(PartyUiSprites.Circle, PartyUiSprites.Circle);
        Assert.Equal(Color.Black.WithAlpha(0.55f), PartyUiBuild.HudRowColor);
    }

    [Fact]
    public void Settings_of_the_device_are_kept_within_their_limits()
    {
        Prefs.SetFloat("camera_vehicle_zoom", 3);
        Prefs.SetInt("controls_steering_mode", 7);
        Prefs.SetInt("settings.trafficDensity", 1);
        Assert.Equal((2, SteeringControl.Arrows, 3), (CameraPrefs.VehicleZoom, ControlPrefs.Steering, TrafficPrefs.Density));
        TrafficPrefs.Density = 1;
        TrafficPrefs.Save();
        TrafficPrefs.Load();
        Assert.Equal(1, TrafficPrefs.Density);

        var level = SoundBus.Vehicles.Level;
        SoundSettings.VehiclesVolume = 0.5f;
        SoundSettings.Apply();
        SoundSettings.Apply();
        Assert.Equal(level - 6.02f, SoundBus.Vehicles.Level, 0.01f);
        (SoundSettings.MusicVolume, SoundSettings.MusicEnabled) = (0.4f, false);
        SoundSettings.Save();
        SoundSettings.Load();
        Assert.Equal(0, SoundSettings.EffectiveMusicVolume);
        SoundSettings.MusicEnabled = true;
        Assert.Equal(0.4f, SoundSettings.EffectiveMusicVolume);
    }
}
