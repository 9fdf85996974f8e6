namespace Quarnby;

/// <summary>Lets the console wake the <see cref="PostProcessUiDebugger"/> of the same node.</summary>
public sealed class RenderTogglesDebugCommands : Component
{
    protected override void Started() =>
        DebugManager.Instance?.RegisterCommand(Loc.Get("debug_cat_ps1"), new("Post FX", Wake, "Показывает кнопку эффектов картинки"));

    private void Wake()
    {
        Get<PostProcessUiDebugger>()!.IsEnabled = true;
        DebugManager.Instance?.Log("Кнопка «FX» — у правого края экрана");
    }
}
