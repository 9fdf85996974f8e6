namespace Quarnby.Content;

/// <summary>The keys among the driving options are those of the device that was in hand as the window came up.</summary>
internal sealed class DrivingKeys : Component
{
    public Veltra_UI_RebindInput[] Lines = [];

    /// <summary>Gives the keys back that were there at first.</summary>
    public Node Reset = null!;

    public Signal OnShown { get; } = new();

    protected override void Activated()
    {
        Reset.IsActive = Input.Device != InputDevice.Touch;
        var hasGamepad = Input.Device == InputDevice.Gamepad;
        foreach (var line in Lines)
        {
            var binding = !Reset.IsActive ? null : line.m_Action?.Bindings.Find(b => b.Path.StartsWith("Gamepad/") == hasGamepad);
            line.m_BindingId = binding?.Id.ToString() ?? "";
            // A gamepad has none for the engine.
            line.Node.IsActive = binding is not null;
            line.UpdateBindingDisplay();
        }
        OnShown.Raise();
    }
}
