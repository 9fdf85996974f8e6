using Quarnby.Staging;
using static Quarnby.ApartmentDecorManager;
using static Quarnby.Tests.FurniturePlay;

namespace Quarnby.Tests;

/// <summary>The catalog, and what stands in a flat.</summary>
public sealed class FurnitureTests
{
    [Fact]
    public void Every_piece_has_a_name_keeps_within_its_cells_and_fits_into_the_smallest_flat()
    {
        using var stage = Stage.NewGame();
        stage.MoveIn();
        var catalog = FurnitureCatalog.Instance!;
        Assert.Equal((true, 0), (catalog.VisibleCount > 0, catalog.Validate(null)));
        Assert.All(
            catalog.All.OfType<FurnitureItemData>(),
            static item =>
            {
                Assert.True(Loc.Has(item.LocKey) && Decor.GetPrefab(item) is not null, item.itemId);
                var cells = item.boundsSize / FurnitureItemData.CellSize;
                Assert.True(cells.X <= item.footprintW + 0.01f && cells.Z <= item.footprintD + 0.01f, item.itemId);
                Assert.True(Decor.FindFreeSpot(item, 0, out _, out _, out _), item.itemId);
            }
        );
    }

    [Fact]
    public void In_Russian_every_price_in_ingots_fits_the_one_form_of_the_word()
    {
        using var stage = Stage.NewGame();
        LocalizationManager.Instance!.SetLanguage("ru");
        var priced = FurnitureCatalog.Instance!.All.Where(static item => item is { IsGems: true });
        Assert.All(priced, static item => Assert.Matches("^[0-9]*([05-9]|1[1-4]) слитков$", FurnitureTexts.Price(item)));
    }

    [Fact]
    public void A_refusal_costs_nothing_and_slots_follow_their_pieces()
    {
        using var stage = Stage.NewGame();
        stage.MoveIn();
        Wallet.SetMoney(119_999);
        Wallet.SetGems(90);
        Assert.Equal(
            [PlaceResult.Blocked, PlaceResult.Blocked, PlaceResult.NoGrid, PlaceResult.NoMoney, PlaceResult.NoGems],
            [Put("sofa", 1, 1), Put("sofa", 4, 12), Put("stool", 9, 0, grid: 1), Put("sofa", 11, 3), Put("hot_tub", 11, 3)]
        );
        Assert.Equal(("", 119_999, 90), (Section.decor, Wallet.Money, Wallet.Gems));

        Put("tycoon_chair", 11, 3);
        for (var i = 0; i < 39; i++)
            Put("stool", 7 + (i % 13), 13 + (i / 13));
        Assert.Equal((PlaceResult.Limit, false), (Put("stool", 9, 0), Decor.TrySell(0, out _)));
        Assert.Equal((10, 900_000L), (Section.comfortCached, Section.furnitureValueCached));
        Assert.True(Decor.TryStore(0));
        Assert.Equal((0, 0, -1), (Decor.InstanceAt(0)!.Slot, Decor.Grids[0].SlotAt(19, 15), Decor.Grids[0].SlotAt(11, 3)));
        Assert.Equal((39, "805:1;101:39;"), (Decor.StoreAll(), Section.furnitureOwned));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_kill_after_a_purchase_or_a_sale_leaves_the_piece_or_its_money(double secondsLater)
    {
        using var stage = Stage.NewGame();
        Wallet.SetMoney(120_000);
        stage.MoveIn();
        Deal(static () => Put("sofa", 11, 3));
        Assert.Equal(secondsLater > 0 ? (1, 0) : (0, 120_000), (Decor.PlacedCount, Wallet.Money));
        if (Decor.PlacedCount == 0)
            Put("sofa", 11, 3);
        Decor.Commit(null);
        Deal(static () => Decor.TrySell(0, out _));
        Assert.Equal(secondsLater > 0 ? (0, 60_000) : (1, 0), (Decor.PlacedCount, Wallet.Money));

        void Deal(Action deal)
        {
            // Somebody who hears of the money saves in the middle of it.
            Wallet.OnMoneyChanged.Join(static _ => SaveManager.Instance!.QuickSave());
            deal();
            if (secondsLater > 0)
                stage.Run(secondsLater);
            stage.Kill();
            Assert.False(ApartmentSession.IsInside);
            stage.GoHome();
        }
    }

    [Fact]
    public void What_does_not_fit_and_what_stood_in_another_flat_goes_into_storage()
    {
        using var stage = Stage.NewGame();
        Section.decor = "104:0:11:3:0;999:0:9:0:0;junk;102:0:12:3:0;";
        Section.furnitureOwned = "101:1;";
        stage.MoveIn();
        Assert.Equal(("104:0:11:3:0;", "101:1;102:1;", true), (Section.decor, Section.furnitureOwned, Section.decorDirty));
        Assert.True(stage.Sees(Loc.Get("apt_furn_not_fit_fmt", 1)));
        stage.GoOut();
        stage.MoveIn(tier: 1);
        Assert.Equal((0, 3), (Decor.PlacedCount, Decor.Inventory.TotalCount));
        stage.RunUntil(() => stage.Sees(Loc.Get("apt_furn_layout_changed_fmt", 1)), within: 6);
    }

    [Fact]
    public void Without_a_catalog_nothing_can_wipe_the_furniture()
    {
        using var stage = Stage.NewGame();
        Resources.Add(FurnitureCatalog.ResourcesName, static () => null);
        (Section.decor, Section.furnitureOwned) = ("104:0:11:3:0;", "101:1;");
        stage.MoveIn();
        Assert.False(Mode.Enter());
        Decor.Commit(Assert.False);
        Assert.Equal(("104:0:11:3:0;", "101:1;"), (Section.decor, Section.furnitureOwned));
    }

    [Fact]
    public void A_guest_gets_a_late_layout_and_the_newest_one_but_never_more_than_the_limit()
    {
        using var stage = FlatPlay.ReadyToBuy();
        Publish(3);
        Decor.guestReadTimeout = 0.2f;
        ServerLink.Faults.Hold(frames: 90);
        Assert.True(ApartmentInteriorLoader.Instance!.EnterAsGuest("host", "b1", 3, 0, "Host", ownerLegacyLayout: false));
        stage.PassDoor();
        Assert.Equal((true, 0), (Decor.IsApplied, Decor.PlacedCount));
        stage.RunUntil(static () => Decor.PlacedCount == 3, within: 3);
        Assert.False(Mode.Enter() || stage.Sees("Furnish"));

        Publish(30);
        Decor.RefreshFromCloud();
        stage.RunUntil(static () => Decor.IsBusy, within: 1);
        Publish(52);
        Decor.RefreshFromCloud();
        Decor.RefreshFromCloud();
        stage.Run(1);
        Assert.Equal((40, 40, 52), (Decor.PlacedCount, Scenes.FindAll<FurnitureInstance>().Count, Decor.GuestDecorVersion));
        Assert.Equal("", Section.decor);

        void Publish(int stools)
        {
            var items = FurnitureDecor.Serialize([
                .. Enumerable.Range(0, stools).Select(static i => new PlacedItem(101, 0, 7 + (i % 13), 12 + (i / 13), 0)),
            ]);
            stage.Meeting.Server.Set(
                "apartmentDecor/host",
                $$"""{"v":1,"items":"{{items}}","dv":{{stools}},"n":{{stools}},"cf":0,"ts":1}"""
            );
        }
    }

    [Fact]
    public void Fifty_visits_with_furnishing_leave_nothing_behind()
    {
        using var stage = Stage.NewGame();
        ApartmentInteriorLoader.Instance!.fadeSeconds = 0;
        Section.decor = "104:0:11:3:0;201:0:14:11:0;501:0:9:0:0;";
        Visit();
        var before = Census();
        for (var i = 0; i < 50; i++)
            Visit();
        Assert.DoesNotContain(Census(), kind => kind.Value - before.GetValueOrDefault(kind.Key) >= 25);

        void Visit()
        {
            stage.MoveIn();
            Assert.True(Mode.Enter());
            Mode.BeginPlace(Item("fan"));
            stage.GoOut();
        }

        static Dictionary<Type, int> Census() =>
            Scenes.FindAll<Component>(evenInactive: true).CountBy(static c => c.GetType()).ToDictionary();
    }

    [Fact]
    public void The_console_fills_and_empties_a_flat()
    {
        using var stage = ConsoleWindow.DevelopersGame();
        Wallet.SetMoney(100_000_000);
        Wallet.SetGems(10_000);
        stage.MoveIn(tier: 2);
        Command("Кодек: самотест");
        Assert.StartsWith("Кодек OK", HudHintToastUI.Instance!.messageText!.Text);
        Command("В квартире: 20 случайных (купить)");
        Command("В квартире: последний → на склад");
        Command("В квартире: поставить со склада");
        Assert.Equal((20, 0), (Decor.PlacedCount, Decor.Inventory.TotalCount));
        Command("В квартире: всё на склад");
        Assert.Equal(20, FurnitureInventory.ParseTotal(Section.furnitureOwned));

        static void Command(string name) =>
            DebugManager.Instance!.GetAllCommands()[ApartmentFurnitureDebugCommands.Category].Single(c => c.Name == name).Action!.Invoke();
    }
}
