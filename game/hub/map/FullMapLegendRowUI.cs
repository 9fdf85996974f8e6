namespace Quarnby;

public sealed class FullMapLegendRowUI : Widget
{
    public Image iconImage = null!;
    public Label nameText = null!;
    public Label countText = null!;

    public void Set(Sprite? sprite, Color color, string name, string count)
    {
        (iconImage.Sprite, iconImage.Color, iconImage.IsEnabled) = (sprite, color, sprite is not null);
        (nameText.Text, countText.Text) = (name, count);
    }
}
