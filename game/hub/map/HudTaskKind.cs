namespace Quarnby;

public enum HudTaskKind
{
    None = 0,
    Mission = 1,
    Port = 2,
    Contract = 3,
}
