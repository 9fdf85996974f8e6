using Quarnby.Staging;

namespace Quarnby.Tests;

public class CommandTests
{
    private static DebugManager Console => DebugManager.Instance!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static LootManager Loot => LootManager.Instance!;
    private static SaveManager Saves => SaveManager.Instance!;
    private static Veltra_FuelTank Tank => GarageManager.Instance!.ActiveVehicle!.GetInChildren<Veltra_FuelTank>(evenInactive: true)!;

    private static List<DebugManager.DebugCommand> All => [.. Console.GetAllCommands().Values.SelectMany(static commands => commands)];

    private static DebugManager.DebugCommand Command(string nameOrKey) => All.First(command => command.Name == Loc.Get(nameOrKey));

    private static void Do(string nameOrKey) => Command(nameOrKey).Action!();

    private static string Status(string nameOrKey) => Command(nameOrKey).StatusGetter!();

    private static int Stored(ResourceType type) => ResourceWarehouse.Instance!.GetAmount(type);

    private static int Packs(ResourceType type) =>
        Scenes
            .FindAll<CargoPack>()
            .Count(pack => pack.CargoType == type && Vector3.Distance(pack.Node.Position, Scenes.FindTagged("Player")!.Position) < 4);

    private static string Tools() => Status("Инструменты: открыть (инвентарь)");

    [Fact]
    public void Every_command_runs_without_an_error()
    {
        DeviceFacts.IsDevelopment = true;
        using var stage = Stage.NewGame(draw: true, traffic: false);
        // Some refuse unless others have run.
        var before = new Dictionary<string, string[]>
        {
            [Loc.Get("debug_spawn_barrel")] = ["Бочка нефти у ног"],
            ["Открыть ×10"] = ["+3 контейнера", "+3 контейнера", "+3 контейнера", "debug_add_gems_1000"],
            ["Артель: взять заказ"] = ["+фейк Шейх"],
        };
        string[] last = [Loc.Get("debug_reload_scene"), "🧹 ПОЛНЫЙ ВАЙП (лок+облако)"];
        foreach (var index in Enumerable.Range(0, All.Count).OrderBy(i => Array.IndexOf(last, All[i].Name)).ToList())
        {
            var (command, console) = (All[index], Console);
            foreach (var help in before.GetValueOrDefault(command.Name, []))
                Do(help);
            command.Action!();
            Assert.NotEqual("", command.StatusGetter?.Invoke());
            stage.RunFrames(2);
            if (command.Name == last[0])
                stage.RunUntil(() => DebugManager.Instance is { } fresh && fresh != console);
            Scenes.FindAll<WindowPanel>().FindAll(static window => window.IsOpen).ForEach(static window => window.Close());
        }
        Assert.Single(Directory.GetFiles(stage.Folder, "Screenshot_*.png"));
        stage.Restart();
        Assert.InRange(Wallet.Money, 0, 1_000_000);
    }

    [Fact]
    public void Commands_do_what_they_say()
    {
        using var stage = ConsoleWindow.DevelopersGame();
        var earned = Wallet.LifetimeEarned;
        (string Command, Func<object?> Look, object Expected)[] steps =
        [
            ("debug_millionaire", () => Wallet.Money, 15_000_000),
            ("debug_reset_money", () => Wallet.Money, 0),
            ("+$15,000", () => (Wallet.Money, Wallet.LifetimeEarned), (15_000, earned)),
            ("+$150,000", () => Wallet.Money, 165_000),
            ("+$1,500,000", () => Wallet.Money, 1_665_000),
            ("+$50,000", () => Wallet.LifetimeEarned, earned + 50_000),
            ("+$500,000", () => LeaderboardManager.Instance!.PlayerNetWorth >= 2_215_000, true),
            ("debug_reset_gems", () => Wallet.Gems, 0),
            ("debug_add_gems_10", () => Wallet.Gems, 10),
            ("debug_add_gems_100", () => Wallet.Gems, 110),
            ("debug_add_gems_1000", () => Wallet.Gems, 1110),
            ("debug_empty_tank", () => Tank.CurrentFuelLiters, 0f),
            ("debug_add_fuel_5", () => MathF.Round(Tank.CurrentFuelLiters), 5f),
            ("debug_add_fuel_20", () => MathF.Round(Tank.CurrentFuelLiters), 25f),
            ("debug_fill_tank", () => Tank.FuelNormalized > 0.99f, true),
            ("+10 Мазут", () => Status("+10 Мазут"), "10"),
            ("Склад: +3 смазки", () => Stored(ResourceType.Grease), 3),
            ("Город: +15 свечей, +10 ящиков на склад", () => (Stored(ResourceType.Candles), Stored(ResourceType.Crate)), (15, 10)),
            ("Склад: +5 ремкомплектов, +1 турбонасос, +50 асфальта", () => Stored(ResourceType.RepairKit), 5),
            ("+25 ВСЕХ ресурсов", () => (Stored(ResourceType.Oil) > 0, Stored(ResourceType.Beer)), (true, 0)),
            ("Дизель у ног", () => Packs(ResourceType.Diesel), 1),
            ("Бочка нефти у ног", () => Packs(ResourceType.Oil), 1),
            ("debug_spawn_barrel", () => Packs(ResourceType.Oil), 2),
            ("Уровень → 12 (гейт MAN)", () => Status("+1 уровень"), "Уровень: 12"),
            ("+1 уровень", () => PlayerLevelSystem.Instance!.Level, 13),
            ("Все → 100", () => Status("+5 уровней каждой"), "Нефт 100 · Шахт 100 · Лес 100 · Ферм 100"),
            ("Нефтяник → 25 (мастерские рецепты)", () => ProfessionManager.Instance!.GetLevel(ProfessionType.Oil), 25),
            ("Сбросить в 0", () => PlayerLevelSystem.Instance!.Level, 1),
            ("+5 уровней каждой", () => Status("+5 уровней каждой"), "Нефт 5 · Шахт 5 · Лес 5 · Ферм 5"),
            ("Таланты: второй набор бесплатно", () => TalentManager.Instance!.SecondSetOwned, true),
            ("Рецепты: изучить все", () => RecipeBookManager.Instance!.LearnedCount, RecipeCatalog.Recipes.Count),
            ("Рецепты: сбросить", () => RecipeBookManager.Instance!.LearnedCount, 0),
            ("Исследовать линии минизавода", () => SystemUnlockManager.Instance!.IsUnlocked("asphalt_plant"), true),
            ("Минизавод: +20 каждого сырья", () => MiniFactoryController.Instance!.InputTotal >= 20, true),
            ("Инструменты: класс выше (оба слота)", () => Tools().StartsWith("Топор: axe "), true),
            (
                "Инструменты: класс выше (оба слота)",
                () => ToolManager.Instance!.GetTool(HarvestToolKind.Pickaxe)!.def.tier,
                ToolTier.Basic + 1
            ),
            ("Инструменты: вернуть обычные", () => Tools().Contains("кирка: pickaxe "), true),
            ("Инструменты: сломать оба", () => Tools().StartsWith("Топор: axe 0/"), true),
            ("Дороги: +1 уровень", () => RoadManager.Instance!.Level, 1),
            ("Выдать MAN в гараж", () => Saves.PeekVehicleOwned("truck_man"), true),
            ("Выдать прицеп (на стоянку)", () => Scenes.FindAll<GameTrailer>().Count, Scenes.FindAll<GameTrailer>().Count + 1),
            ("Выдать нефтевоз в гараж", () => Scenes.Find<VehicleOilTank>()!.AddUnits(ResourceType.Diesel, 3), 3),
            ("Залить нефть в цистерну", () => Scenes.Find<VehicleOilTank>() is { IsFull: true, Product: ResourceType.Oil }, true),
            ("+3 контейнера", () => Loot.GetContainerCount(Loot.DefaultContainer) >= 3, true),
            ("+5 пломб", () => Loot.Keys >= 5, true),
            ("+500 скрапа", () => Loot.Scrap, 500),
            ("Гарант: следующий легендарный", () => Loot.GetPityRemaining(Loot.DefaultContainer), 1),
            ("Открыть ×1", () => Loot.LegendaryCount, 1),
            ("+1 ящик (бесплатный)", () => Loot.HasUnlockingCrate, true),
            ("Ящик: готов сейчас", () => Loot.ReadyCrateCount, 1),
            ("Сбросить купленные", () => Saves.PeekSlotData("main")!.ownedSkins.Single(), SkinManager.CurrentSkinId),
            ("+фейк Шейх", () => PartyManager.Instance!.Members.Single(static member => member.isFake).characterId, "sheikh"),
            ("Убрать фейков", () => PartyManager.Instance!.HasParty, false),
            ("PS1 Mode ON", () => (Status("PS1 Mode ON"), Status("debug_shadows_off")), ("PS1 ON", "Shadows OFF")),
            ("debug_scale_025", () => GraphicsSettings.RenderScale, 0.25f),
            ("debug_fog_off", () => GraphicsSettings.Fog, false),
            ("debug_shadows_on", () => GraphicsSettings.ShadowDistance > 0, true),
            ("PS1 Mode OFF", () => (GraphicsSettings.RenderScale, GraphicsSettings.Fog), (GraphicsSettings.RenderScale, true)),
            ("Time Scale x2", () => Time.Delta / Time.RealDelta, 2f),
            ("Time Scale x1", () => Time.Scale, 1f),
            ("debug_reset_ftue", () => Status("debug_next_step"), "WalkToPoint (1/15)"),
            ("debug_next_step", () => Status("debug_next_step"), "ToCar (2/15)"),
            ("debug_complete_ftue", () => Status("debug_next_step"), "Done (14/15)"),
            ("debug_clear_prefs", () => Prefs.Has("settings.verticalSync"), false),
        ];
        Assert.All(
            steps,
            step =>
            {
                Do(step.Command);
                stage.RunFrames(2);
                Assert.Equal((step.Command, step.Expected), (step.Command, step.Look()));
            }
        );
    }

    [Fact]
    public void A_rewound_save_is_what_the_next_start_finds()
    {
        DeviceFacts.IsDevelopment = true;
        using var stage = Stage.NewGame(online: true);
        stage.Run(1);
        Do("Rewind Timestamp -1h");
        Assert.Equal("1h 0m ago", Status("Rewind Timestamp -1h"));
        var dated = Saves.GetLocalSlotTimestamp("main");
        stage.Run(1);
        Assert.False(Saves.QuickSave());

        stage.Restart();
        Assert.Equal(dated, Saves.CurrentData!.timestamp);
        Assert.True(Saves.QuickSave());
    }

    [Fact]
    public void A_gamepad_opens_the_console_from_the_phone_and_runs_a_command()
    {
        using var stage = ConsoleWindow.DevelopersGame();
        var money = Wallet.Money;
        stage.Press(Key.GamepadStart);
        foreach (var text in new[] { Loc.Get("debug_menu_title"), Loc.Get("debug_cat_economy"), "+$15,000" })
        {
            stage.Run(0.3);
            stage.SelectByGamepad(Scenes.Find<Button>(fits: button => button.Node.GetInChildren<Label>()?.Text == text)!);
            stage.Press(Key.GamepadSouth);
        }
        Assert.Equal(money + 15_000, Wallet.Money);
    }
}
