namespace Quarnby.Tests;

/// <summary>A small world on a data folder of its own, with the managers that are saved.</summary>
public sealed class SavedGame : IDisposable
{
    private readonly TestFolder _folder = new();

    public CaughtLog Log { get; } = new();
    public string SlotFile => Path.Combine(_folder.Path, "slot_main.json");
    public static SaveManager Save => SaveManager.Instance!;
    public static PlayerWallet Wallet => PlayerWallet.Instance!;

    private sealed class World : SceneRecipe
    {
        public override string Name => "Game";

        public override void Build(Scene scene)
        {
            scene.Add("wallet").Add<PlayerWallet>();
            scene.Add("warehouse").Add<ResourceWarehouse>();
            scene.Add("time").Add<GameTimeManager>();
            scene.Add("bootstrap").Add<GameBootstrap>();
        }
    }

    private sealed class Empty(string name) : SceneRecipe
    {
        public override string Name => name;

        public override void Build(Scene scene) { }
    }

    public SavedGame() => Start();

    /// <summary>A new process, in the menu.</summary>
    public void Start(bool steppedByHand = true)
    {
        GameLoop.Start("", [typeof(SaveManager).Assembly], steppedByHand);
        Scenes.Register(new World());
        Scenes.Register(new Empty("Menu"));
        Scenes.Register(new Empty("Loading"));
        Enter("Menu");
        Scenes.Active.Add("save").Add<SaveManager>();
    }

    public void Enter(string scene)
    {
        Scenes.Load(scene);
        // In real time a scene is prepared beside the game.
        for (var waited = 0; !GameLoop.IsSteppedByHand && Scenes.All.All(s => s.Name != scene) && waited < 10_000; waited++)
        {
            Thread.Sleep(1);
            Run.Frames(1);
        }
        Run.Frames(3);
    }

    public void NewGame()
    {
        Save.CreateNewSlot("worker", "Ann");
        Enter("Game");
    }

    /// <summary>From the menu into the saved game.</summary>
    public bool Continue()
    {
        var isLoaded = Save.LoadSlot(SaveManager.MainSlotId);
        if (isLoaded)
            Enter("Game");
        return isLoaded;
    }

    /// <summary>Ends the process without a last save.</summary>
    public void Kill()
    {
        GameLoop.Abandon();
        Start();
    }

    public void Dispose()
    {
        GameLoop.End();
        Log.Dispose();
        _folder.Dispose();
    }
}
