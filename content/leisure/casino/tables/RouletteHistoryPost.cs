namespace Quarnby.Content;

/// <summary>Writes its table's last numbers on the post beside the wheel, the newest on top.</summary>
internal sealed class RouletteHistoryPost : Component
{
    private const int Lines = 7;
    private const float LineHeight = 0.1f;

    private RouletteTable _table = null!;
    private Label[] _lines = [];

    protected override void Started()
    {
        _table = Get<RouletteTable>()!;
        _lines = [.. Enumerable.Range(0, Lines).Select(Line)];
        Listen(_table.OnStateChanged, Write);
        Write();
    }

    private Label Line(int index) =>
        new Sign("", RouletteModels.PostAt + new Vector3(0, 0.38f - (index * LineHeight), -0.03f), 0.18f, LineHeight)
        {
            IsLiteral = true,
            Turn = 180,
        }.Write(Node);

    private void Write()
    {
        foreach (var (i, line) in _lines.Index())
        {
            line.Node.Parent!.IsActive = i < _table.History.Count;
            if (i >= _table.History.Count)
                continue;
            var number = _table.History[i];
            line.Text = $"{number}";
            line.Color =
                number == 0 ? Theme.Good
                : RouletteRules.IsRed(number) ? Theme.CannotPay
                : Color.White;
        }
    }
}
