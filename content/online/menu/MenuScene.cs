using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Where the game starts. It goes on with the saved game, or begins a new one, by itself.</summary>
public sealed class MenuScene : SceneRecipe
{
    public override string Name => "Menu";

    public override void Build(Scene scene)
    {
        if (LocalizationManager.Instance is null)
            scene.Add("[Localization]").Add<LocalizationManager>();
        if (SaveManager.Instance is null)
            scene.Add("SaveManager").Add<SaveManager>();
        if (UISoundManager.Instance is null)
            scene.Add("UISoundManager").Add<UISoundManager>();
        var notice = UnreadableNotice(out var newGame, out var quit).Hidden();
        TitleScreen.AddTo(
            scene,
            LanguageLayout.Chooser().At(Anchor.TopRight, Theme.ScreenEdge, Theme.ScreenEdge),
            notice,
            SettingsLayout.InMenu()
        );
        var starter = scene.Add("Start").Add<GameStarter>(s => s.unreadableNotice = notice.Node);
        newGame.Clicked += starter.StartNewGame;
        quit.Clicked += GameLoop.Quit;
    }

    private static WindowFrame UnreadableNotice(out Button newGame, out Button quit)
    {
        newGame = Button(ButtonStyle.Danger, "save_unreadable_new_game").Named("NewGame");
        quit = Button(ButtonStyle.Neutral, "save_unreadable_quit").Named("Quit");
        return Dialog(Words("save_unreadable_title"), Words("save_unreadable_body"), quit, newGame).Named("UnreadableSave");
    }
}
