namespace Quarnby.Engine;

/// <summary>Children beside each other, from the left.</summary>
public sealed class Row : RowOrColumn
{
    private protected override int Along => 0;
}
