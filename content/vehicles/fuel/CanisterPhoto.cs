namespace Quarnby.Content;

/// <summary>A picture of the canister, taken when it is first looked at.</summary>
public sealed class CanisterPhoto : Component
{
    private const int Size = 480;

    protected override void Activated()
    {
        var image = Get<Image>()!;
        if (image.Sprite is not null || !Pictures.CanTake)
            return;
        (image.Sprite, image.KeepsAspect) = (Sprite.FromPicture("canister", Pictures.Of(CanisterModel.Model, Size, Size)), true);
    }
}
