namespace Quarnby.Engine;

/// <summary>Colours that multiply a control's graphic in each state.</summary>
public readonly record struct Tints(Color Normal, Color Hovered, Color Pressed, Color Disabled)
{
    internal static readonly Tints Usual = new(
        Color.White,
        new(0.96f, 0.96f, 0.96f),
        new(0.78f, 0.78f, 0.78f),
        new(0.78f, 0.78f, 0.78f, 0.5f)
    );
    public static readonly Tints None = new(Color.White, Color.White, Color.White, Color.White);

    internal Color Of(ControlState state) =>
        state switch
        {
            ControlState.Hovered => Hovered,
            ControlState.Pressed => Pressed,
            ControlState.Disabled => Disabled,
            _ => Normal,
        };
}
