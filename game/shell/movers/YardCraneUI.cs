namespace Quarnby;

/// <summary>Names the levers of a crane, whose controls and camera are live for as long as it is open.</summary>
public sealed class YardCraneUI : WindowPanel<YardCraneUI>
{
    private Node? _controls;

    protected override bool LocksWalking => true;

    public void Open(YardCrane crane)
    {
        _controls = crane.view.Node;
        _controls.IsActive = true;
        ShowWindow();
    }

    public override void Close()
    {
        _controls.Live?.IsActive = false;
        base.Close();
    }
}
