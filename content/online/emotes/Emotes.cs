/*
 * Makes the catalog of emotes under the resource name EmoteCatalog. MakeCatalog lists them, and
 * Emote turns each entry into an EmoteData, looking up the clip at once but leaving the icon to a
 * delegate that draws it on request. An entry without a gems argument has the price 0.
 */
namespace Quarnby.Content;

/// <summary>The emotes. Other players are told their places in this list: only add to its end.</summary>
internal static class Emotes
{
    /// <summary>
    /// There are twelve, as many as the slots that EmoteWheelLayout builds, so look at its Slots
    /// when adding one.
    /// </summary>
    [Resource("EmoteCatalog")]
    private static EmoteCatalog MakeCatalog() =>
        new()
        {
            emotes =
            [
                Emote("wave", "Привет", "Wave", clearestAt: 0.6f),
                Emote("thumbs_up", "Класс", "ThumbsUp", clearestAt: 0.7f),
                Emote("dance1", "Притоп", "Dance1", clearestAt: 0.96f, tune: "emote_stomp", framing: Framing.Whole),
                Emote("bow", "Поклон", "Bow", clearestAt: 0.85f, framing: Framing.Whole, turn: 60),
                Emote("shrug", "Не знаю", "Shrug", clearestAt: 0.6f, gems: 20),
                Emote("clap", "Браво", "Clap", clearestAt: 0.2f, gems: 20),
                Emote("laugh", "Смех", "Laugh", clearestAt: 0.3f, gems: 40),
                Emote("cheer", "Ура", "Cheer", clearestAt: 0.6f, gems: 40),
                Emote("count_money", "Барыш", "CountMoney", clearestAt: 0.2f, gems: 80, turn: 45),
                Emote("dance2", "Диско", "Dance2", clearestAt: 0, gems: 120, tune: "emote_disco", framing: Framing.Whole),
                Emote(
                    "pumpjack",
                    "Качалка",
                    "Pumpjack",
                    clearestAt: 0.96f,
                    gems: 150,
                    tune: "emote_stomp",
                    framing: Framing.Whole,
                    turn: 75
                ),
                Emote(
                    "squat_dance",
                    "Вприсядку",
                    "SquatDance",
                    clearestAt: 0,
                    gems: 250,
                    tune: "emote_folk",
                    framing: Framing.Whole,
                    turn: 50
                ),
            ],
        };

    /// <param name="clearestAt">The second of the clip that its icon shows, on the figure of the player's skin.</param>
    private static EmoteData Emote(
        string id,
        string name,
        string clipName,
        float clearestAt,
        int gems = 0,
        string tune = "",
        Framing framing = Framing.Half,
        float turn = 15
    )
    {
        // The name must be a key of the human figure's clips; it is looked up while the catalog is
        // made, not when the emote is played.
        var clip = FigureKinds.Human.Clips[clipName];
        // This is the basic size. The delegate below multiplies both sides, so times = 2 gives 264
        // by 240, and it works on a copy, so the sizes do not add up from call to call.
        var photo = new Photo(132, 120)
        {
            Clip = clipName,
            ClipTime = clearestAt,
            Framing = framing,
            Turn = turn,
            Above = 4,
            Icon = "emote",
        };
        // The worn skin is read on each call of drawIcon, so an icon drawn after a change of skin
        // shows the new one. If the skin, its drawPicture or the picture is null, the plain emote
        // icon is used. The text key comes from the id, wave giving emote_wave, so a renamed id
        // needs a renamed key.
        return new()
        {
            emoteId = id,
            displayName = name,
            localizationKey = "emote_" + id,
            clip = clip,
            loop = clip.Loops,
            gemPrice = gems,
            musicName = tune,
            drawIcon = times =>
                SkinManager
                    .Get(SkinManager.WornSkinId)
                    ?.drawPicture?.Invoke(photo with { Width = photo.Width * times, Height = photo.Height * times })
                ?? Icons.Get(photo.Icon),
        };
    }
}
