/*
 * Checks the save document and its envelope as plain text and records, without loading a slot.
 * RecordJson turns SaveData into JSON and back, where the order of keys, the defaults and unknown
 * fields must hold. SaveEnvelope puts a signature in front of that JSON and, on unwrapping,
 * reports a verdict together with the text.
 */
using System.Text.Json;

namespace Quarnby.Tests;

public class SaveDocumentTests
{
    [Fact]
    public void A_fresh_document_holds_every_section_in_its_order()
    {
        using var json = JsonDocument.Parse(RecordJson.Write(new SaveData()));
        var keys = json.RootElement.EnumerateObject().Select(static p => p.Name).ToArray();
        // Positions are compared and not just names, so a section put in between the old ones
        // fails here or at the next check.
        Assert.Equal(["version", "timestamp", "wipeGeneration"], keys[..3]);
        // Newer sections join behind these.
        Assert.Equal(["vehiclePlaces", "playerPlace", "looseGoods"], keys[93..96]);
        Assert.Equal((57, 1, -1, 1), (Number("version"), Number("playerLevel"), Number("companyLogoIndex"), Number("houseLevel")));
        Assert.Equal("[]", json.RootElement.GetProperty("oilRigs").GetRawText());
        Assert.Equal("", json.RootElement.GetProperty("playerName").GetString());
        Assert.Equal(JsonValueKind.Object, json.RootElement.GetProperty("city").GetProperty("activeOrder").ValueKind);

        int Number(string key) => json.RootElement.GetProperty(key).GetInt32();
    }

    [Fact]
    public void An_old_document_reads_over_the_defaults()
    {
        var data = RecordJson.Read<SaveData>("""{"version":1}""")!;
        // Read only fills in what the text lacks and runs no migration: version stays 1, and the
        // -1 values come from the defaults, not from zeroed memory.
        Assert.Equal((1, 1, -1, -1), (data.version, data.houseLevel, data.research.activeTargetInt, data.loot.lastPortExportTrips));
        Assert.Equal(
            (1, 1f, 1),
            (new OilRigSaveData().rigTier, new VehicleConditionSaveData().condition, new BuildingLevelSaveData().level)
        );
    }

    [Fact]
    public void Sections_that_this_version_does_not_know_come_back_as_they_were()
    {
        var data = RecordJson.Read<SaveData>("""{"version":58,"talents":{"spells":["rain"]},"spaceport":{"pads":2}}""")!;
        using var json = JsonDocument.Parse(RecordJson.Write(data));
        // The section may be written with further fields around the unknown one, so only a part is
        // compared; spaceport must return whole.
        Assert.Contains("\"spells\":[\"rain\"]", json.RootElement.GetProperty("talents").GetRawText());
        Assert.Equal("""{"pads":2}""", json.RootElement.GetProperty("spaceport").GetRawText());
    }

    [Fact]
    public void The_envelope_tells_but_never_refuses()
    {
        using var run = new Run();
        var wrapped = SaveEnvelope.Wrap("""{"a":"x|y"}""");
        Assert.Equal("QBS1|", wrapped[..5]);
        // The mark takes 5 characters and the signature 44, so the second bar stands at index 49.
        // The JSON holds a bar of its own, which must not be taken for a separator.
        Assert.Equal('|', wrapped[49]);
        Assert.Equal(wrapped, SaveEnvelope.Wrap(wrapped));
        Assert.Equal("", SaveEnvelope.Wrap(""));
        AssertUnwraps(wrapped, SaveEnvelope.Verdict.Valid, """{"a":"x|y"}""");
        // A changed letter no longer fits the signature, yet the changed text is still handed out.
        AssertUnwraps(wrapped.Replace("x|y", "x|z"), SaveEnvelope.Verdict.Tampered, """{"a":"x|z"}""");
        AssertUnwraps("QBS1|short|{}", SaveEnvelope.Verdict.Tampered, "{}");
        AssertUnwraps("QBS1|{}", SaveEnvelope.Verdict.Tampered, "{}");
        AssertUnwraps("{}", SaveEnvelope.Verdict.NoEnvelope, "{}");

        static void AssertUnwraps(string raw, SaveEnvelope.Verdict verdict, string json)
        {
            Assert.Equal(verdict, SaveEnvelope.TryUnwrap(raw, out var found));
            Assert.Equal(json, found);
        }
    }
}
