namespace Quarnby;

/// <summary>Colours the marker of a zone: yellow, and green while the player stands in it. Needs a collider and a renderer to do so.</summary>
public sealed class WarehouseZoneFX : Component
{
    public ModelRenderer? zoneRenderer;
    public string playerTag = "Player";
    public Color idleColor = new(1, 0.92156863f, 0.015686275f);
    public Color activeColor = new(0, 1, 0);

    protected override void Created()
    {
        zoneRenderer ??= Node.GetInChildren<ModelRenderer>();
        Get<Collider>()?.IsTrigger = true;
        Show(idleColor);
    }

    protected override void TriggerEntered(Collider other)
    {
        if (other.Node.Tag == playerTag)
            Show(activeColor);
    }

    protected override void TriggerLeft(Collider other)
    {
        if (other.Node.Tag == playerTag)
            Show(idleColor);
    }

    private void Show(Color color) => zoneRenderer.Live?.OwnValues.Set("_BaseColor", color);
}
