using static Quarnby.Tests.ChatPlay;

namespace Quarnby.Tests;

public sealed class ChatServiceTests
{
    [Theory]
    [InlineData("What the FUCKing shit", "What the ****ing ****")]
    [InlineData("иди нахуй, Сука", "иди *****, ****")]
    [InlineData("ну и хуй", "ну и ***")]
    public void Stems_are_masked_in_any_case_and_inside_words(string text, string masked)
    {
        Assert.Equal(masked, ChatProfanityFilter.Censor(text));
        Assert.True(ChatProfanityFilter.ContainsProfanity(text));
    }

    [Fact]
    public void The_filter_leaves_ordinary_words_and_all_texts_of_the_game_alone()
    {
        using var run = new Run(withGame: true);
        string[] words =
        [
            "рубля корабля хлеба требует страхуй скипидар колебание дебаты барсука оскорблять",
            "class assets title cockpit scrap shell saltwater",
        ];
        ContentFile[] tables = [.. Resources.ContentNamed("texts.ru.json"), .. Resources.ContentNamed("texts.en.json")];
        Assert.NotEmpty(tables);
        var lines = tables.SelectMany(static table => table.Text.Split('\n'));
        Assert.DoesNotContain(lines.Concat(words), ChatProfanityFilter.ContainsProfanity);
    }

    [Fact]
    public void A_long_text_is_cut_before_an_emoji_and_arrives_censored()
    {
        using var stage = NewGame();
        var beginning = "\"a\\b\" " + new string('x', 188);
        Assert.True(Chat.TrySend($"  {beginning} shit😀 and more", out _));
        stage.RunUntil(static () => Chat.Messages.Count == 1, within: 2);
        Assert.Equal($"{beginning} ****", Chat.Messages[0].t);
        Assert.Equal(0, Chat.UnreadCount);

        Assert.True(Chat.TrySend("yes", Chat.Messages[0], out _));
        stage.RunUntil(static () => Chat.Messages.Count == 2, within: 2);
        Assert.Equal((Chat.Messages[0].key, beginning[..59] + "…"), (Chat.Messages[1].rk, Chat.Messages[1].rt));
        Assert.False(Chat.TrySend(" \n", out var reason));
        Assert.Equal("", reason);
    }

    [Fact]
    public void The_history_counts_as_unread_but_for_a_blocked_author_also_after_a_restart()
    {
        using var stage = NewGame();
        var (ada, troll) = (stage.Meeting.Server.AddResident(), stage.Meeting.Server.AddResident());
        stage.Say(ada, "", "hello");
        stage.Say(troll, "Big\nshit", "one\n\n\ntwo fu\u200Bck");
        Assert.Equal(["???", "Big****"], Chat.Messages.Select(static message => message.ShownName));
        Assert.Equal("onetwo ****", Chat.Messages[1].ShownText);
        Chat.BlockUser(troll.Id);
        Chat.BlockUser(Chat.MyUid);

        stage.Kill();
        stage.RunUntil(static () => Chat.Messages.Count == 2);
        Assert.Equal((1, true, false), (Chat.UnreadCount, Chat.IsBlocked(troll.Id), Chat.IsBlocked(Chat.MyUid)));
    }

    [Fact]
    public void Of_what_a_VIP_wins_only_a_legendary_is_told_with_his_mark_and_in_plain_letters()
    {
        using var stage = NewGame();
        VipManager.OnStoreAnswer(true, GameClock.UtcNowUnix + 86_400, false, "test");
        LocalizationManager.Instance!.SetLanguage("ar");
        var legendary = LootScenes.Port.items.First(static item => LootRarityUtil.IsPityTier(item.rarity));
        LootScenes.Win("money_5000");
        LootScenes.Win(legendary.itemId);
        stage.Run(0.2);
        var told = Assert.Single(Chat.Messages);
        Assert.True(told.IsVip);
        // Shaped for this game's labels, it would turn the lines of all others round.
        Assert.StartsWith("ربحت أسطوري: ", told.t);
        Assert.False(ArabicTextShaper.IsShaped(ChatManager.DeviceNickname));
    }

    [Theory]
    [InlineData("\"True\"", true)]
    [InlineData("1", false)]
    public void The_operator_switches_the_chat_off_and_on(string value, bool isOn)
    {
        using var stage = NewGame();
        var server = stage.Meeting.Server;
        stage.Say(server.AddResident(), "Ada", "hello");
        server.Set("chat/config/enabled", "false");
        stage.RunUntil(static () => !Chat.IsAvailable);
        Assert.False(Chat.TrySend("hello", out var reason));
        Assert.Equal(Loc.Get("chat_err_offline"), reason);

        server.Set("chat/config/enabled", value);
        stage.Run(1);
        Assert.Equal((isOn, 1), (Chat.IsAvailable, Chat.Messages.Count));
    }
}
