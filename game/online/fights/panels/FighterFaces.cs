namespace Quarnby;

internal static class FighterFaces
{
    /// <summary>An outline stands for who isn't known.</summary>
    public static void ShowFaceOf(this Image picture, RoomPlayer? player)
    {
        picture.Sprite = SkinManager.FaceOf(player) ?? Icons.Get("person");
    }
}
