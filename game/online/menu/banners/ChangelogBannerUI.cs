/*
 * Shows the news window by itself once for each changelog id, and remembers the id in Prefs.
 * Started marks the news as seen on a device with neither a remembered id nor slot files, then
 * waits and compares the ids. ShowManual opens the window whatever was remembered.
 */
namespace Quarnby;

/// <summary>Tells once on each device what is new, but not to someone for whom everything is.</summary>
public sealed class ChangelogBannerUI : WindowPanel
{
    public const string PrefsKey = "changelog_shown_id";
    public const float ShowDelaySeconds = 0.8f;

    public Label versionText = null!;
    public Label bodyText = null!;
    public ChangelogData? data;

    public Label titleText => window.title;

    /// <summary>
    /// Loaded at first use unless already set. If nothing is found it stays null, and the callers
    /// do nothing.
    /// </summary>
    private ChangelogData? Data => data ??= Resources.Load<ChangelogData>(ChangelogData.ResourcesName);

    protected override void Started()
    {
        // At once: a quick player has a save before the banner's moment.
        if (Prefs.GetText(PrefsKey).Length == 0 && !CharacterSelectBootstrap.HasSlotFiles && Data is { } news)
            Remember(news);
        Run(ShowOnceSteps());
    }

    public void ShowManual()
    {
        if (Data is not { } news)
            return;
        // Remembered before the window opens, so it counts as seen however it is closed.
        Remember(news);
        (versionText.Text, versionText.Node.IsActive) = (news.changelogId, news.changelogId.Length > 0);
        bodyText.Text = news.GetText(LocalizationManager.Instance?.CurrentLanguage ?? "ru");
        ShowWindow();
        Interface.Selected = closeButton;
    }

    public void Hide() => Close();

    private IEnumerator<Wait> ShowOnceSteps()
    {
        yield return Wait.RealSeconds(ShowDelaySeconds);
        // An empty id never opens the window by itself; any id other than the remembered one does.
        if (Data is { changelogId.Length: > 0 } news && Prefs.GetText(PrefsKey) != news.changelogId)
            ShowManual();
    }

    private static void Remember(ChangelogData news)
    {
        Prefs.Keep(PrefsKey, news.changelogId);
    }
}
