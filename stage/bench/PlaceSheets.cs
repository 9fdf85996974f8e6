using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>Every place of the plan, seen from above its road at noon, on contact sheets in the temporary folder.</summary>
internal static class PlaceSheets
{
    private const int Width = 480,
        Height = 270;

    public static void Run()
    {
        using var stage = BenchGame.Begin(out var camera, draw: true);
        BenchGame.BuildEverything();
        // The words on signs are drawn only with the screen.
        foreach (var canvas in Scenes.FindAll<Canvas>().Where(static canvas => !canvas.IsInWorld))
            canvas.IsEnabled = false;
        var folder = Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), "quarnby-views")).FullName;
        using var sheet = new ContactSheet(Path.Combine(folder, "places"), columns: 4, rows: 5, Width, Height);
        foreach (var place in WorldMap.Plan.Places)
        {
            LookAt(camera, place);
            // People and small things appear only near the camera.
            stage.RunFrames(30);
            Daylight.SetHour(12.75f);
            sheet.Add(place.Id, Pictures.TakeScreen());
        }
        Console.WriteLine(folder);
    }

    private static void LookAt(Node camera, Place place)
    {
        var away = (place.Depth / 2) + (Math.Max(place.Width, 20) * 0.55f);
        camera.SetPlace(
            place.Position + Vector3.Transform(new(0, (away * 0.4f) + 2, away), place.Rotation),
            Maths.FromAngles(new(20, place.Heading + 180, 0))
        );
    }
}
