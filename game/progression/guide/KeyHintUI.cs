namespace Quarnby;

public sealed class KeyHintUI : Widget
{
    public Label cap = null!,
        text = null!;

    public void Show(KeyHint hint) => (cap.Text, text.Text) = (hint.Cap, Loc.Get(hint.TextKey));
}
