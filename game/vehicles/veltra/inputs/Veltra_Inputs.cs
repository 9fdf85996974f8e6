namespace Quarnby;

/// <summary>What a driver does at one moment.</summary>
public sealed class Veltra_Inputs
{
    public float throttleInput,
        brakeInput;

    /// <summary>−1 left to 1 right.</summary>
    public float steerInput;
    public float handbrakeInput,
        clutchInput,
        nosInput;

    /// <summary>How far the view is dragged.</summary>
    public Vector2 mouseInput;

    public void Clear()
    {
        throttleInput = brakeInput = steerInput = 0;
        handbrakeInput = clutchInput = nosInput = 0;
        mouseInput = default;
    }
}
