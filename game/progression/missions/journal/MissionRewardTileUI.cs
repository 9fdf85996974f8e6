namespace Quarnby;

/// <summary>A part of a reward in the journal's details.</summary>
public sealed class MissionRewardTileUI : Widget
{
    /// <param name="Glyph">Stands where there is no sprite.</param>
    public readonly record struct View(Sprite? Sprite, string Glyph, string Value, string Caption, Color? SpriteColor = null);

    public Image icon = null!;
    public Label glyphText = null!,
        valueText = null!,
        captionText = null!;

    public void Refresh(in View view)
    {
        icon.ShowOrHide(view.Sprite);
        icon.Color = view.SpriteColor ?? Color.White;
        glyphText.ShowOrHide(view.Sprite is null ? view.Glyph : null);
        (valueText.Text, captionText.Text) = (view.Value, view.Caption);
    }
}
