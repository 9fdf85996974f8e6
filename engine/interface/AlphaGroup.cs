namespace Quarnby.Engine;

/// <summary>Fades everything below as one, and decides whether it can be used.</summary>
public sealed class AlphaGroup : Component
{
    public float Alpha
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = 1;

    /// <summary>Off: the buttons below look and act as switched off.</summary>
    public bool IsInteractable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Interface.IsUsabilityStale = true;
        }
    } = true;

    /// <summary>Off: taps go through to what lies behind.</summary>
    public bool CatchesTaps { get; set; } = true;

    protected internal override void Activated() => Switched();

    protected internal override void Deactivated() => Switched();

    private void Switched()
    {
        Changed();
        if (!IsInteractable)
            Interface.IsUsabilityStale = true;
    }

    private void Changed()
    {
        if (Node is not null)
            Canvas.MarkPicture(Node);
    }
}
