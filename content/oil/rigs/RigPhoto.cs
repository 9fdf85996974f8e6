namespace Quarnby.Content;

/// <summary>A photo of the rig as it stands there when its panel opens.</summary>
public sealed class RigPhoto : Component
{
    private const int Width = 912,
        Height = 540;

    public OilRigPanelUI? Panel;

    private Sprite? _photo;

    protected override void Created()
    {
        Listen(Panel!.OnOpened, Take);
        Get<Image>()!.IsEnabled = false;
    }

    protected override void Destroyed() => _photo?.Destroy();

    private void Take(OilRigController rig)
    {
        if (!Pictures.CanTake)
            return;
        _photo?.Destroy();
        _photo = Snapshot.Take(rig.Node, new(11.5f, 3.4f, 9), new(1.2f, 1.9f, 1.4f), Width, Height);
        (Get<Image>()!.Sprite, Get<Image>()!.IsEnabled) = (_photo, true);
    }
}
