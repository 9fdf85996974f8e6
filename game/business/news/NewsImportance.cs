namespace Quarnby;

public enum NewsImportance
{
    Low,
    Normal,
    High,
}
