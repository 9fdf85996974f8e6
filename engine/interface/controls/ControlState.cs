namespace Quarnby.Engine;

/// <summary>How a button or another control looks at the moment.</summary>
public enum ControlState : byte
{
    Normal,
    Hovered,
    Pressed,
    Disabled,
}
