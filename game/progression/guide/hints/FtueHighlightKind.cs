namespace Quarnby;

public enum FtueHighlightKind
{
    Button = 0,
    Frame = 1,
    Text = 2,
}
