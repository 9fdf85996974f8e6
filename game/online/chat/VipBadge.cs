namespace Quarnby;

[Pending]
public static class VipBadge
{
    public static readonly Color Gold = Color.Hex("#FFC83D");

    public static bool Visible => true;

    public static Rectangle? CreateFrame(Rectangle? around, float outset, float thickness, Sprite? sprite) => null;

    public static Rectangle? CreatePlaque(Node? parent, Font? font, float height, Sprite? sprite) => null;
}
