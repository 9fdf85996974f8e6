namespace Quarnby.Engine;

public enum InputActionKind : byte
{
    Value,
    Value2D,
    Button,
}
