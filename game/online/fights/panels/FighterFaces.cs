namespace Quarnby;

internal static class FighterFaces
{
    /// <summary>The portrait of a player's class; an outline for one that isn't known.</summary>
    public static void ShowFaceOf(this Image picture, RoomPlayer? player)
    {
        var character = CharacterBonusManager.Instance?.GetCharacterById(player?.Properties[MultiplayerProps.Character] as string);
        picture.Sprite = character?.icon ?? Icons.Get("person");
    }
}
