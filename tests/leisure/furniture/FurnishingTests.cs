using Quarnby.Staging;
using static Quarnby.FurnitureEditController;
using static Quarnby.Tests.FurniturePlay;

namespace Quarnby.Tests;

/// <summary>The edit mode, played.</summary>
public sealed class FurnishingTests
{
    private const int Savings = 1_000_000;

    [Fact]
    public void A_bought_flat_is_furnished_by_mouse_published_and_slept_in()
    {
        using var stage = FlatPlay.AsOwner();
        Wallet.SetMoney(Savings);
        stage.GoHome();
        Assert.True(FurnitureEditButtonUI.Instance!.IsPulsing);
        stage.Furnish();
        Assert.False(stage.Sees("Furnish") || Decor.Interior!.upperPart!.IsActive);

        stage.Tap(Item("sofa").DisplayName);
        stage.Click(PixelOf(12, 8));
        Assert.Equal((EditState.Placing, false, Savings), (Mode.State, Mode.GhostValid, Wallet.Money));
        stage.Click(PixelOf(12, 3));
        Assert.Equal(("104:0:11:3:0;", Savings - 120_000), (Section.decor, Wallet.Money));

        stage.Click(PixelOf(12, 3));
        stage.Drag(PixelOf(12, 3), PixelOf(15, 4));
        stage.Press(Key.R);
        stage.Press(Key.Enter);
        Assert.Equal((EditState.Selected, "104:0:15:3:1;"), (Mode.State, Section.decor));
        stage.Press(Key.Delete);
        stage.Run(4.1);
        stage.Press(Key.Delete);
        Assert.Equal(1, Decor.PlacedCount);
        stage.Run(0.4);
        stage.Tap("Sell");
        Assert.Equal((0, Savings - 60_000), (Decor.PlacedCount, Wallet.Money));

        stage.Press(Key.Tab);
        stage.Tap(Item("cot").DisplayName);
        stage.Click(PixelOf(9, 5));
        stage.Press(Key.Escape);
        stage.Run(2);
        Assert.False(Mode.IsActive || Input.IsHeldBack || Section.decorDirty);
        Assert.Equal("201:0:9:4:0;", stage.Meeting.Server.Get($"apartmentDecor/{ApartmentService.MyUid}/items").Value);

        foreach (var cell in (int[])[2, 8])
            stage.WalkTo(Decor.Grids[0].CellToWorld(cell, 5).X - 0.3f, Decor.Grids[0].CellToWorld(cell, 5).Z);
        MotelPlay.SetClock(2, 22, 0);
        stage.Run(0.3);
        stage.Press(Key.E);
        stage.Press(Key.Enter);
        stage.WakeUp();
        Assert.Equal(RestedSource.Apartment, RestedBuffManager.Instance!.Source);
    }

    [Fact]
    public void Who_is_called_to_a_duel_with_a_piece_in_hand_stands_in_his_flat_again()
    {
        using var stage = AtHome(tier: 2);
        stage.Furnish();
        stage.Tap(Item("sofa").DisplayName);
        Assert.Equal(EditState.Placing, Mode.State);
        WindowPanel.LeaveAll();
        stage.Run(0.5);
        Assert.False(Mode.IsActive || Input.IsHeldBack);
        Assert.Equal("", Section.decor);
    }

    [Fact]
    public void A_gamepad_places_on_the_terrace_stores_and_takes_from_the_storage()
    {
        using var stage = AtHome(tier: 2);
        stage.Furnish(Key.GamepadUp);
        stage.Press(Key.GamepadRight);
        stage.Press(Key.GamepadSouth);
        Assert.Equal("armchair", Mode.GhostItem!.itemId);
        stage.Hold(InputAxis.GamepadLeftY, -1, 3);
        Assert.Null(Interface.At(PixelOf(17, 0, grid: 1)));
        stage.Press(Key.GamepadNorth);
        stage.Press(Key.GamepadSouth);
        Assert.Equal(("102:1:17:0:1;", EditState.Idle), (Section.decor, Mode.State));

        stage.Press(Key.GamepadLeftShoulder);
        stage.Press(Key.GamepadSouth);
        stage.Press(Key.GamepadDown);
        Assert.Equal(("", "102:1;"), (Section.decor, Section.furnitureOwned));

        stage.Press(Key.GamepadLeftShoulder);
        stage.Press(Key.GamepadSouth);
        stage.Run(0.4);
        stage.Press(Key.GamepadSouth);
        Assert.Equal((1, "", Savings - 45_000), (Decor.PlacedCount, Section.furnitureOwned, Wallet.Money));
        stage.Press(Key.GamepadEast);
        Assert.False(Mode.IsActive);
        Assert.True(stage.Sees(Loc.Get("apt_furn_publish_later")));
    }

    [Fact]
    public void A_finger_confirms_by_the_button_and_nobody_is_walled_in()
    {
        using var stage = AtHome();
        ApartmentInteriorLoader.Instance!.TeleportPlayer(Decor.Grids[0].CellToWorld(12, 4), Quaternion.Identity);
        stage.Furnish();
        stage.Touch(Item("sofa").DisplayName);
        stage.Touch(PixelOf(12, 8));
        Assert.False(FurnitureEditHudUI.Instance!.placeButton.IsInteractable);
        stage.Swipe(PixelOf(12, 8), PixelOf(12, 4));
        Assert.Equal(0, Decor.PlacedCount);
        stage.Touch("Place");
        stage.Touch("Done");
        Assert.Equal("104:0:11:4:0;", Section.decor);
        Assert.True(Vector3.Distance(LocalPlayerRig.PlayerTransform!.Position, Decor.Interior!.SpawnPoint.Position) < 0.3f);
    }

    [Fact]
    public void Leaving_with_a_piece_in_hand_puts_it_back_and_restores_the_screen()
    {
        using var stage = AtHome();
        var hud = PartyUiBuild.ResolveHudCanvas()!.Node.Child(0);
        Put("sofa", 11, 3);
        stage.Furnish();
        Mode.SelectPlaced(0);
        stage.Press(Key.F);
        Assert.Equal((EditState.Moving, false), (Mode.State, hud.IsActive));
        stage.GoOut();
        Assert.False(Mode.IsActive || Input.IsHeldBack || stage.Sees("Furnish"));
        Assert.Equal((true, "104:0:11:3:0;"), (hud.IsActive, Section.decor));
    }

    [Theory]
    [InlineData("ru")]
    [InlineData("de")]
    [InlineData("ar")]
    public void No_text_of_any_tab_is_cut_off(string language)
    {
        using var stage = AtHome();
        LocalizationManager.Instance!.SetLanguage(language);
        Wallet.SetMoney(1_500_000_000);
        Put("grand_piano", 11, 2);
        Mode.Enter();
        Mode.Select(0);
        Mode.SellSelected();
        for (var tab = 0; tab <= FurnitureCatalogPanelUI.PlacedTab; tab++)
        {
            stage.Press(Key.Tab);
            Assert.Empty(FurnitureEditHudUI.Instance!.Node.GetAllInChildren<Label>().Where(static l => l.IsCut).Select(static l => l.Text));
        }
    }

    [Fact]
    public void Without_their_layouts_the_plain_forms_serve()
    {
        using var stage = Stage.NewGame();
        foreach (var name in Resources.NamesIn("UI/Furniture").ToList())
            Resources.Add(name, static () => new Node("Incomplete"));
        stage.MoveIn();
        stage.Furnish();
        stage.Tap(Item("stool").DisplayName);
        stage.Tap("Place");
        stage.Tap("Done");
        Assert.Equal((1, false), (Decor.PlacedCount, Mode.IsActive));
    }

    private static Stage AtHome(int tier = 0)
    {
        var stage = Stage.NewGame();
        Wallet.SetMoney(Savings);
        stage.MoveIn(tier);
        return stage;
    }
}
