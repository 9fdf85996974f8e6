namespace Quarnby;

public sealed class LanguageButtonUI : Widget
{
    public Button button = null!;
    public Image flag = null!;
    public Label label = null!;

    public Action? Pressed { get; set; }

    protected override void Prepare() => Listen(button.Clicked, () => Pressed?.Invoke());
}
