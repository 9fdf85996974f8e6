/*
 * Checks how SaveManager matches the sections of the document with the objects that own them.
 * Reflection finds the owners by their ISaved interface and the fields of SaveData by the type of
 * record, so new owners are covered without a change here.
 */
using System.Reflection;

namespace Quarnby.Tests;

public sealed class SaveSectionTests : IDisposable
{
    private readonly SavedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_owner_that_is_missing_or_came_after_the_load_leaves_the_record_as_it_is()
    {
        _game.NewGame();
        var data = SavedGame.Save.CurrentData!;
        var before = Records(data);
        SavedGame.Save.ApplyLoadedData();
        // This owner joins after ApplyLoadedData and was never given its record. Saving it would
        // replace loaded paints with empty ones, so a warning is expected instead.
        Scenes.Active.Add("Paints").Add<VehiclePaintManager>();

        Assert.True(SavedGame.Save.Save());

        // The values are compared as objects, so a record counts as replaced when another instance
        // stands in the field. Plain numbers are boxed anew and always differ, which does no harm,
        // as only owned records are looked at.
        var replaced = Records(data).Where(record => record.Value != before[record.Key]).Select(static record => record.Key);
        Assert.Empty(replaced.Intersect(Owners().Where(IsAbsentFromPlainWorld).SelectMany(FieldsOwnedBy)));
        Assert.Contains("VehiclePaints", Assert.Single(_game.Log.Warnings, static line => line.Contains("is not saved")));
        // The warehouse is in this world, so its record must change; otherwise the check above
        // would pass without any saving.
        Assert.Contains(nameof(SaveData.resourceWarehouse), replaced);
    }

    /// <summary>A line that two branches have changed stands twice after their merge.</summary>
    [Fact]
    public void No_section_stands_twice()
    {
        var sections = (object[])typeof(SaveManager).GetField("Sections", BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;
        Assert.Distinct(sections.Select(static section => section.GetType().GetProperty("Name")!.GetValue(section)));
    }

    private static bool IsAbsentFromPlainWorld(Type owner) => owner != typeof(ResourceWarehouse) && owner != typeof(GameTimeManager);

    private static IEnumerable<Type> Owners() =>
        typeof(SaveManager).Assembly.GetTypes().Where(static type => type.IsClass && RecordOf(type) is not null);

    /// <summary>
    /// GetInterface throws when a class implements ISaved for two records, so an owner can have
    /// just one.
    /// </summary>
    private static Type? RecordOf(Type owner) => owner.GetInterface(typeof(ISaved<>).Name)?.GenericTypeArguments[0];

    private static IEnumerable<string> FieldsOwnedBy(Type owner) =>
        typeof(SaveData).GetFields().Where(field => field.FieldType == RecordOf(owner)).Select(static field => field.Name);

    private static Dictionary<string, object?> Records(SaveData data) =>
        typeof(SaveData).GetFields().ToDictionary(static field => field.Name, field => field.GetValue(data));
}
