/*
 * Covers buying, wearing and listing skins, from the wardrobe panel down to the figure on the
 * player and the save. The test class is created anew for each test, so every one starts from its
 * own new game in _stage and Dispose ends it. Some tests tap through the panel with Choose, others
 * call SkinManager directly. Results are read from the wallet, the worn skin and the scene, in
 * places after the game was killed and had to load its save.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class WardrobeTests : IDisposable
{
    private const string Action = "WardrobeAction";

    private readonly Stage _stage = Stage.NewGame();

    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static WardrobePanelUI Wardrobe => WardrobePanelUI.Instance!;
    private static Node Player => Scenes.FindTagged("Player")!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_skin_that_was_bought_and_put_on_is_paid_once_owned_and_worn_whenever_the_game_is_killed()
    {
        Choose("Lumberjack");
        // The first tap only asks for confirmation and leaves the money alone; the second one pays
        // 120,000 and puts the skin on. The kill follows at once, so both must already be saved by
        // then.
        _stage.Tap(Action);
        Assert.Equal(150_000, Wallet.Money);
        _stage.Run(0.4);
        _stage.Tap(Action);
        _stage.Kill();
        Assert.Equal((30_000, true, "worker"), (Wallet.Money, SkinManager.IsOwned("worker_lumber"), SkinManager.WornSkinId));

        Choose("Lumberjack");
        // Putting on a skin that is already owned costs nothing, so the balance stays at 30,000.
        _stage.Tap("Put on");
        _stage.Kill();
        Assert.Equal(30_000, Wallet.Money);
        Assert.Equal("Skin_worker_lumber", Assert.Single(Player.GetAllInChildren<FigureSkin>()).Node.Name);
    }

    [Fact]
    public void The_first_tap_is_forgotten_after_four_seconds_and_when_another_card_is_chosen()
    {
        Choose("Lumberjack");
        _stage.Tap(Action);
        // After 4.1 seconds the next tap counts as a first one again, and so does the tap after a
        // visit to another card. Three taps thus buy nothing.
        _stage.Run(4.1);
        _stage.Tap(Action);
        _stage.Tap("Driller");
        _stage.Tap("Lumberjack");
        _stage.Tap(Action);
        Assert.Equal(150_000, Wallet.Money);
    }

    [Fact]
    public void What_can_not_be_bought_says_why()
    {
        Choose("Welder");
        _stage.Tap(Action);
        _stage.Run(0.4);
        _stage.Tap(Action);
        Assert.True(_stage.Sees(Loc.Get("wardrobe_not_enough_gems")));
        Assert.Equal((150_000, 50), (Wallet.Money, Wallet.Gems));
        Assert.Equal(["worker"], SaveManager.Instance!.CurrentData!.ownedSkins);

        // The refusal must not linger: it is gone once the wardrobe is opened again.
        _stage.Press(Key.Escape);
        Choose("Driller");
        Assert.False(_stage.Sees(Loc.Get("wardrobe_not_enough_gems")));
    }

    [Fact]
    public void A_gamepad_begins_at_the_skin_that_is_worn_and_buys_its_neighbour()
    {
        SkinManager.Equip("worker_driller");
        _stage.OpenApp("App wardrobe", byGamepad: true);
        _stage.PressAll(Key.GamepadRight, Key.GamepadSouth);
        _stage.PressAll(Key.GamepadLeft, Key.GamepadLeft, Key.GamepadDown, Key.GamepadLeft);
        _stage.PressAll(Key.GamepadSouth, Key.GamepadSouth, Key.GamepadSouth);
        Assert.Equal((30_000, "worker_lumber"), (Wallet.Money, SkinManager.WornSkinId));
    }

    [Fact]
    public void What_can_not_be_saved_is_neither_paid_nor_owned_nor_worn()
    {
        _stage.ExpectError("Save failed");
        // A folder in the place of the temporary save file makes the write fail. Purchase and
        // change must then both be undone, and LifetimeEarned stays 0, so money given back does
        // not count as earned.
        var obstacle = Directory.CreateDirectory(Path.Combine(_stage.Folder, "slot_main.json.tmp"));
        Assert.False(SkinManager.TryPurchase(SkinManager.Get("worker_lumber"), out var failKey));
        Assert.False(SkinManager.Equip("worker_driller"));
        obstacle.Delete();
        Assert.Equal(("wardrobe_error", 150_000, 0), (failKey, Wallet.Money, Wallet.LifetimeEarned));
        Assert.Equal((false, "worker"), (SkinManager.IsOwned("worker_lumber"), SkinManager.CurrentSkinId));
    }

    [Fact]
    public void A_hidden_skin_is_listed_once_it_is_owned()
    {
        SkinManager.Equip("sheikh_falcon");
        Wardrobe.Open();
        Assert.Equal(3, Wardrobe.strip.VisibleCount);
        SaveManager.Instance!.GrantSkin("sheikh_gold", saveNow: false);
        // The strip is read after a second Open, which brings in the granted skin as a fourth card
        // at index 3.
        Wardrobe.Open();
        Assert.Equal("sheikh_gold", Wardrobe.strip.cards[3].Data!.skinId);
    }

    /// <summary>
    /// While driving, a choice only waits, and the last one wins on getting out. In the second case
    /// that is the skin already worn, so the waiting driller has to be dropped. One loaded skin at
    /// the end means that none passed over is kept.
    /// </summary>
    [Theory]
    [InlineData("worker_driller worker_lumber", "worker_lumber")]
    [InlineData("worker_driller worker", "worker")]
    public void A_driver_changes_on_getting_out_into_what_was_chosen_last(string chosen, string worn)
    {
        _stage.GetIn(CarEnterExit.All[0].Node);
        foreach (var skinId in chosen.Split(' '))
            SkinManager.Equip(skinId);
        _stage.Run(0.2);
        Assert.Equal("worker", SkinManager.WornSkinId);
        _stage.GetOut();
        Assert.Equal((worn, 1), (SkinManager.WornSkinId, SkinLibrary.LoadedCount));
    }

    [Fact]
    public void The_new_figure_takes_over_the_animator_and_what_the_hands_hold()
    {
        var barrel = Scenes.Active.Add("Barrel").Add<OilBarrel>();
        Assert.True(Player.Get<PlayerCarry>()!.TryPickUpBarrel(barrel));
        SkinManager.Equip("worker_driller");
        _stage.Run(0.2);
        // The figure is fetched after the change, so barrel, head bone and grip socket must all
        // hang below the new one; a reference left on the former figure fails here.
        var figure = CharacterSkinController.Local!.CurrentInstance!;
        Assert.True(Player.Get<PlayerCarry>()!.HasBarrel && barrel.Node.IsBelow(figure));
        Assert.True(Player.Get<Animator>()!.Bone("Head")!.IsBelow(figure));
        Assert.True(Player.Get<CarryGrip>()!.Socket!.IsBelow(figure));
    }

    [Fact]
    public void A_skin_without_a_model_shows_the_first_of_its_class()
    {
        // With a path that leads to no model, Apply still succeeds, and WornSkinId names the skin
        // that is really shown.
        SkinManager.Get("engineer_road")!.prefabResourcePath = "Skins/lost";
        Assert.True(CharacterSkinController.Local!.Apply("engineer_road"));
        Assert.Equal("engineer", SkinManager.WornSkinId);
    }

    [Fact]
    public void Every_skin_has_a_name_a_description_and_shapes_of_its_own()
    {
        var skins = SkinCatalog.Instance!.All;
        Assert.All(skins, skin => Assert.NotEqual(skin.NameKey, Loc.Get(skin.NameKey)));
        Assert.All(skins, skin => Assert.NotEmpty(skin.LocalizedDescription));
        // The vertex count of the first level stands for the shape, so two different models with
        // equal counts would fail as well.
        Assert.Distinct(skins.Select(skin => SkinLibrary.GetPrefab(skin.skinId)!.Get<FigureSkin>()!.Model!.Levels[0].Vertices.Length));
    }

    [Fact]
    public void Prices_in_ingots_are_round_for_russian_has_but_one_form_of_the_word_in_its_texts()
    {
        LocalizationManager.Instance!.SetLanguage("ru");
        var (skins, emotes) = (SkinCatalog.Instance!.All, EmoteCatalog.Instance!.emotes);
        Assert.Equal("250 слитков", SkinManager.FormatPrice(skins.First(static skin => skin.gemPrice == 250)));
        // Russian nouns change with the last digits: 1 слиток, 2 слитка, but 250 слитков.
        // Multiples of ten all take the last form, and a price of 0 passes too.
        Assert.All(
            [.. skins.Select(static s => s.gemPrice), .. emotes.Select(static e => e.gemPrice)],
            static p => Assert.Equal(0, p % 10)
        );
    }

    private void Choose(string name)
    {
        _stage.OpenApp("App wardrobe");
        _stage.Tap(name);
    }
}
