namespace Quarnby.Content;

/// <summary>The picture of a card that always shows the same thing, taken when it is first looked at.</summary>
public sealed class CardPhoto : Component
{
    public Func<Sprite> draw = null!;

    protected override void Activated() => Get<LatePicture>()!.Show(this, draw);
}
