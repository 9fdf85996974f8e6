namespace Quarnby;

public sealed class CharacterBonusRowUI : Widget
{
    public Image icon = null!;
    public Label label = null!;

    public void Set(Sprite? sprite, string text)
    {
        (icon.Sprite, icon.IsEnabled) = (sprite, sprite is not null);
        label.Text = text;
    }
}
