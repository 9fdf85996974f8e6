namespace Quarnby.Tests;

public class ContentFileTests
{
    private sealed class Good
    {
        public string id = "";
        public int price;
        public Color tint;
        public Dictionary<string, int> parts = [];
    }

    [Theory]
    [InlineData("""[{ "id": "stool" }, { "id": "chime", "price": "cheap" }]""", "goods.json, entry 2 (chime), price: ")]
    [InlineData("""[{ "id": "chime", "prise": 3 }]""", "goods.json, entry 1 (chime), prise: ")]
    [InlineData("""[{ "id": "chime", "tint": "blue" }]""", "goods.json, entry 1 (chime), tint: ")]
    [InlineData("""[{ "id": "chime", "parts": { "of wood": 1.5 } }]""", "goods.json, entry 1 (chime), parts, of wood: ")]
    [InlineData("[{ \"id\": \"stool\" },\n { \"id\": \"chime\" \"price\": 3 }]", "goods.json, line 2: ")]
    [InlineData("null", "goods.json: ")]
    public void A_mistake_in_records_names_file_entry_and_field(string text, string expected) =>
        Assert.StartsWith(expected, Assert.Throws<ContentException>(() => new ContentFile("goods.json", text).Read<Good[]>()).Message);

    [Theory]
    [InlineData(
        """{ "places": [{ "id": "yard", "stop": [1, 2] }, { "id": "pier" }] }""",
        "map.json, places, entry 2 (pier): \"stop\" is missing"
    )]
    [InlineData(
        """{ "places": [{ "id": "yard", "stop": [1] }] }""",
        "map.json, places, entry 1 (yard), stop: should be a list of more than 1"
    )]
    [InlineData(
        """{ "places": [{ "id": "yard", "stop": [1, "2"] }] }""",
        "map.json, places, entry 1 (yard), stop, entry 2: should be a number"
    )]
    [InlineData("""{ "places": "yard" }""", "map.json, places: should be a list")]
    public void So_does_one_in_what_is_read_by_hand(string text, string expected) =>
        Assert.Equal(
            expected,
            Assert
                .Throws<ContentException>(() =>
                    new ContentFile("map.json", text).Root["places"].Entries.Sum(static p => p["stop"][1].Number)
                )
                .Message
        );
}
