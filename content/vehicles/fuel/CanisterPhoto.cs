namespace Quarnby.Content;

/// <summary>A picture of the canister, taken when it is first looked at.</summary>
public sealed class CanisterPhoto : Component
{
    private const int Size = 480;

    protected override void Activated()
    {
        var image = Get<Image>()!;
        image.Sprite = Pictures.Of(CanisterModel.Model, new(Size, Size) { Icon = "canister" });
        image.KeepsAspect = true;
    }
}
