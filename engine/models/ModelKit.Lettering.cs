namespace Quarnby.Engine;

// Letters and digits.
public sealed partial class ModelKit
{
    /// <summary>One line in the game's bold letters, centred on the origin, flat, and read from the front (+z).</summary>
    /// <param name="height">Of a capital or a digit.</param>
    /// <param name="ballRadius">Above 0 it lies on the front of a ball around the origin instead.</param>
    public void Lettering(string text, float height, Finish finish, float ballRadius = 0)
    {
        if (!Shows(height, height))
            return;
        BeginPart(finish.Flat, RoundCrease, height);
        // A long face would cut through the ball.
        var longest = ballRadius > 0 ? ballRadius / 6 / height : float.MaxValue;
        foreach (var piece in LetterShapes.Of(text))
        {
            var rows = Math.Max(1, (int)MathF.Ceiling((piece.Top - piece.Bottom) / longest));
            var columns = Math.Max(1, (int)MathF.Ceiling(piece.Width / longest));
            for (var row = 0f; row < rows; row++)
            for (var column = 0f; column < columns; column++)
            {
                var (left, right, low, high) = (column / columns, (column + 1) / columns, row / rows, (row + 1) / rows);
                Face(
                    Placed(piece.At(left, low)),
                    Placed(piece.At(left, high)),
                    Placed(piece.At(right, high)),
                    Placed(piece.At(right, low))
                );
            }
        }

        Vector3 Placed(Vector2 point)
        {
            var flat = new Vector3(-point.X * height, point.Y * height, 0);
            return flat with { Z = MathF.Sqrt(MathF.Max(0, (ballRadius * ballRadius) - flat.LengthSquared())) };
        }
    }
}
