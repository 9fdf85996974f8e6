using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The uncle's old foreman, who waits at the footpath and talks the player through the first day by radio.</summary>
internal static class Mentor
{
    public static readonly PersonLook Look = new("mentor");

    public static Sprite? Portrait() => Pictures.Of(FigureKinds.Human, Look, Photo.Portrait);

    /// <summary>A round frame whose picture is set when it is first seen.</summary>
    public static Rectangle Face(float size, out Image picture)
    {
        picture = Picture(size, size, corners: Theme.Corners.Round).Fill();
        return Area(picture).Size(size, size).On(Theme.Accent, Theme.Corners.Round, static ground => ground.CatchesTaps = false);
    }

    public static Label Name(float size) => Words("ftue_mentor_name", size, Theme.Gold, FontWeight.Bold);

    [PeoplesPlace("home_yard")]
    private static Haunt[] People(Place _) =>
        [new(Look, Pastime.Wait, Land.On(1355.2f, 317.6f), 85) { Serves = static () => FtueSubtitles.Instance is { IsSpeaking: true } }];
}
