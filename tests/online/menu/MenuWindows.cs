using Quarnby.Staging;

namespace Quarnby.Tests;

public abstract class MenuWindow<T> : WindowSample<T>
    where T : WindowPanel
{
    public override Func<Stage> OwnStage => static () => MenuPlay.Begin();
}

public sealed class DeleteWindow : MenuWindow<ConfirmDeleteDialogUI>
{
    public override void Open(Stage stage) => MenuPlay.Menu.RequestDeleteProgress();
}

public sealed class NameWindow : MenuWindow<NameInputDialogUI>
{
    public override void Open(Stage stage)
    {
        Panel.Show(null, null);
        Panel.nameInput.Blur();
    }
}

public sealed class UnreadableSaveWindow : MenuWindow<UnreadableSaveDialogUI>
{
    public override void Open(Stage stage) => Panel.Show(static () => { }, static () => { });
}

public sealed class ChangelogWindow : MenuWindow<ChangelogBannerUI>
{
    public override bool ListsFit => true;

    public override void Open(Stage stage) => Panel.ShowManual();
}
