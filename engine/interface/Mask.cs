namespace Quarnby.Engine;

/// <summary>Shows the children only inside the element's own shape: its rectangle, or the corners and sprite of its image.</summary>
public sealed class Mask : Component
{
    /// <summary>Off: the image gives only its shape.</summary>
    public bool ShowsImage
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    protected internal override void Activated() => Changed();

    protected internal override void Deactivated() => Changed();

    private void Changed()
    {
        if (Node is not null)
            Canvas.MarkPicture(Node);
    }
}
