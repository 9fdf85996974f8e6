namespace Quarnby;

/// <summary>One of the named rivals.</summary>
[Pending]
public sealed class CompetitorProfile
{
    public Sprite? logoSprite;
    public Color brandColor = Color.White;
    public Sprite? ceoAvatar;
}
