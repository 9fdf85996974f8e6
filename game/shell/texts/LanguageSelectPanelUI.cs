namespace Quarnby;

/// <summary>All languages at a glance, a button for each.</summary>
public sealed class LanguageSelectPanelUI : WindowPanel
{
    public RowList<LanguageButtonUI> buttons = null!;
    public Color activeColor = new(1, 0.788f, 0.302f);
    public Color normalColor = Color.White;

    public void Open()
    {
        ShowWindow();
        Run(BuildWhenReady());
    }

    private IEnumerator<Wait> BuildWhenReady()
    {
        if (LocalizationManager.Instance is null)
            yield return Wait.Frame;
        BuildButtons();
    }

    private void BuildButtons()
    {
        if (LocalizationManager.Instance is not { } manager)
        {
            Log.Warning(
                "[LanguageSelectPanelUI] LocalizationManager.Instance is null! Убедись что [Localization] объект на сцене с компонентом LocalizationManager."
            );
            return;
        }
        buttons.Show(LocalizationManager.SupportedLanguages, (row, language) => Show(row, language.Code, language.NativeName, manager));
    }

    private void Show(LanguageButtonUI row, string code, string nativeName, LocalizationManager manager)
    {
        var isCurrent = code == manager.CurrentLanguage;
        row.flag.Sprite = LanguageDropdownUI.FlagOf(code);
        row.label.Text = ArabicTextShaper.Shape(nativeName);
        row.label.Color = isCurrent ? activeColor : normalColor;
        row.button.IsInteractable = !isCurrent;
        row.Pressed = () =>
        {
            manager.SetLanguage(code);
            BuildButtons();
        };
    }
}
