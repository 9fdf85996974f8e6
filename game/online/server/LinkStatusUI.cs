namespace Quarnby;

/// <summary>A dot and a line that say how the link to the server is doing.</summary>
public sealed class LinkStatusUI : Widget
{
    public Image dot = null!;
    public Label text = null!;

    protected override void Activated()
    {
        WhileActive.Listen(ServerLink.StatusChanged, Show);
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, Show);
        Show();
    }

    private void Show() => (dot.Color, text.Text) = (LinkTexts.StatusColor, LinkTexts.Status);
}
