namespace Quarnby;

public sealed class ChoiceRowUI : Widget
{
    public Button button = null!;
    public Label text = null!;

    private Action? _pick;

    protected override void Prepare() => Listen(button.Clicked, () => _pick?.Invoke());

    public void Show(Choice choice, Action<Choice> pick)
    {
        text.Text = choice.Text;
        button.IsInteractable = choice.IsAllowed;
        _pick = () => pick(choice);
    }
}
