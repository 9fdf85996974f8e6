namespace Quarnby.Engine;

/// <summary>Children below each other, from the top.</summary>
public sealed class Column : RowOrColumn
{
    private protected override int Along => 1;
}
