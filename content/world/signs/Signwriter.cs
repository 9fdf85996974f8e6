namespace Quarnby.Content;

/// <summary>Writes the signs of the land that are near enough to be read, and wipes the others.</summary>
public sealed class Signwriter : Component
{
    private const float Margin = 1.1f;

    private readonly Node?[] _written = new Node?[All.Count];

    /// <summary>What carries the words of signs that may fall. They go with it.</summary>
    private readonly Node?[] _boards = new Node?[All.Count];

    public static IReadOnlyList<Sign> All => WorldProps.Field.Signs;

    [JoinsGame]
    private static void Join(Scene scene)
    {
        if (GraphicsSettings.CanDraw)
            scene.Add("Signs").Add<Signwriter>();
    }

    protected override void LateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var (signs, eye) = (All, camera.Node.Position);
        for (var i = 0; i < _written.Length; i++)
        {
            var reach = signs[i].Reach;
            var distance = Vector3.Distance(signs[i].At, eye);
            if (_written[i].Live is null && distance < reach && _boards[i] is not { IsDestroyed: true })
            {
                _written[i] = signs[i].Write(Node).Node.Parent;
                if (_boards[i] is { } board)
                    _written[i]!.SetParent(board);
            }
            else if (_written[i] is { } field && distance > reach * Margin)
            {
                field.Destroy();
                _written[i] = null;
            }
        }
    }

    /// <summary>The words within that body of a board, which stands where they were written, move with it from now on.</summary>
    public void PutOn(Node board, Bounds body)
    {
        var (signs, foot, reach) = (All, board.Position, body.Size.Length());
        for (var i = 0; i < _boards.Length; i++)
        {
            if (Vector3.Distance(signs[i].At, foot) > reach || !body.Contains(board.ToLocal(signs[i].At)))
                continue;
            _boards[i] = board;
            _written[i].Live?.SetParent(board);
        }
    }
}
