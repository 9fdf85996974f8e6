namespace Quarnby;

// Where the player is: the game goes on there, beside the truck that was driven last and not at the far end of the city.
public sealed partial class SaveManager
{
    private static void ApplyPlayer(SaveData data)
    {
        if (data.playerPlace is [var place, ..] && IsInWorld(place.position) && Scenes.FindTagged("Player") is { } player)
            player.SetPlace(place.position, Maths.Yaw(float.IsFinite(place.heading) ? place.heading : 0));
    }

    private static void CollectPlayer(SaveData data)
    {
        if (Scenes.FindTagged("Player") is not { } player)
            return;
        // Who drives will stand beside the vehicle, who is indoors before the door.
        var (position, heading) =
            ApartmentInteriorLoader.Instance?.ReturnPoint
            ?? CarEnterExit.CurrentDrivenCar?.FindExit()
            ?? (player.Position, player.Angles.Y);
        data.playerPlace = [new() { position = position, heading = heading }];
    }
}
