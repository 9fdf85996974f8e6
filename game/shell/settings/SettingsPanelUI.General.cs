namespace Quarnby;

public sealed partial class SettingsPanelUI
{
    public Label languageLabel = null!;
    public Image languageFlag = null!;
    public Button prevLanguageButton = null!;
    public Button nextLanguageButton = null!;
    public Button languageListButton = null!;
    public LanguageSelectPanelUI languagePanel = null!;
    public Switch remindersToggle = null!;
    public Node cloudRowRoot = null!;
    public Button cloudButton = null!;
    public Image cloudStatusDot = null!;
    public Node deleteSaveRowRoot = null!;
    public Button deleteSaveButton = null!;

    // Only the menu has these.
    public Button? serverButton;
    public Label? serverLabel;
    public ServerChoiceUI? serverPanel;

    /// <summary>The window of the cloud saves takes these two over, and shows their row.</summary>
    public Button CloudButton => cloudButton;
    public Image CloudStatusDot => cloudStatusDot;

    public void SetCloudRowVisible(bool isVisible) => cloudRowRoot.IsActive = isVisible;

    private void BindGeneral()
    {
        Listen(prevLanguageButton.Clicked, static () => StepLanguage(-1));
        Listen(nextLanguageButton.Clicked, static () => StepLanguage(1));
        Listen(languageListButton.Clicked, languagePanel.Open);
        Listen(deleteSaveButton.Clicked, AskToDeleteProgress);
        Bind(remindersToggle, static () => NotificationManager.RemindersEnabled, static on => NotificationManager.RemindersEnabled = on);
        Listen(serverButton?.Clicked, () => serverPanel?.Open());
        Listen(serverPanel?.Chosen, Fill);
        _fill.Add(() => serverLabel?.Text = LinkTexts.Choice);
        _fill.Add(ShowLanguage);
        _fill.Add(() => deleteSaveRowRoot.IsActive = CharacterSelect is not null);
    }

    private void ShowLanguage()
    {
        if (LocalizationManager.Instance is not { CurrentLanguage: var code })
            return;
        var language = LocalizationManager.SupportedLanguages[LanguageDropdownUI.CurrentLanguageIndex()];
        var isKnown = language.Code == code;
        languageLabel.Text = isKnown ? ArabicTextShaper.Shape(language.NativeName) : code;
        languageFlag.Sprite = LanguageDropdownUI.FlagOf(language.Code);
        languageFlag.Node.IsActive = isKnown;
    }

    private static void StepLanguage(int step)
    {
        var languages = LocalizationManager.SupportedLanguages;
        var index = (LanguageDropdownUI.CurrentLanguageIndex() + step + languages.Count) % languages.Count;
        LocalizationManager.Instance?.SetLanguage(languages[index].Code);
    }

    private void AskToDeleteProgress()
    {
        if (CharacterSelect is not { } menu)
            Log.Warning("[SettingsPanelUI] Удаление прогресса: CharacterSelectUI не найден в сцене");
        else if (Scenes.Find<CharacterSelectBootstrap>() is { SlotsReady: false })
            UISoundManager.PlayCancel();
        else
        {
            Close();
            menu.RequestDeleteProgress();
        }
    }
}
