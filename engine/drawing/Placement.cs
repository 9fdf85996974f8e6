namespace Quarnby.Engine;

/// <summary>Where one of many copies of a model stands.</summary>
public readonly record struct Placement(Matrix4x4 Matrix, Color? Paint = null)
{
    /// <summary>Turned about the vertical axis by some degrees.</summary>
    public Placement(Vector3 position, float turn = 0, float scale = 1, Color? paint = null)
        : this(
            Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(turn * Maths.ToRadians) * Matrix4x4.CreateTranslation(position),
            paint
        ) { }
}
