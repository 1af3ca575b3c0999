using QV.Config;
using QV.Profile;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class GuildChatTests : ScreenTest
{
    private string _mate = "";

    private static GuildChatSceneController Chat => (GuildChatSceneController)SceneManager.Instance.SceneController!;

    public GuildChatTests() => Game.Change(player =>
    {
        var guild = Membership.Create(player, new("props", DateTimeUTC.Epoc, "Propmasters", "PROPS", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []));
        var mate = player.Game.Create();
        guild.Add(mate, GuildMemberType.Member1);
        _mate = mate.Id;
    });

    [Fact]
    public void A_written_message_is_shown_at_once_and_sent_once()
    {
        Open(new GuildChatSceneModel());
        Write("My otter is packed");
        Assert.Contains("My otter is packed", Texts());
        Game.Poll();
        Settle();
        Assert.Equal(["My otter is packed"],
            Game.Server.Query(state => state.Find(_mate)!.FindGuild()!.Chat.Select(line => line.Message).OfType<string>().ToList()));
        Assert.Single(Texts(), "My otter is packed");
        Assert.Equal("", Chat.MessageField.Text);
    }

    [Fact]
    public void Enter_presses_the_button_of_a_window_that_opens_while_the_player_is_writing()
    {
        Open(new GuildChatSceneModel());
        Chat.MessageField.Edit();
        World.Type("Hel");
        ErrorPopup.ShowAlertOne("Curtain down", "", "OK");
        Settle();
        World.Type(Key.Enter);
        Settle();
        Assert.False(Shows("Curtain down"));
        Assert.Equal("Hel", Chat.MessageField.Text);
    }

    [Fact]
    public void A_reader_further_up_stays_in_place_when_others_write_and_one_at_the_end_follows()
    {
        Say([.. Enumerable.Range(1, 60).Select(static line => $"Line {line}")]);
        Open(new GuildChatSceneModel());
        Assert.Contains("Line 60", Texts());

        Say("Again.");
        Driver.Until(() => Texts().Contains("Again.") && Chat.TableRect.ScrollTarget == -1, "the new message");
        Assert.Equal(0, Chat.TableRect.VerticalNormalizedPosition, 0.001);

        Chat.TableRect.VerticalNormalizedPosition = 0.5f;
        Driver.Pass(0.2);
        var before = Places();
        Say("You are standing behind it.", "No, that is a very long shield. It reaches from here to the end of the line, and then goes on in the next one.");
        Driver.Pass(0.5);
        Assert.Equal(before, Places());

        // The header gets higher, and covers the upper rows.
        Game.Change(static player => player.FindGuild()!.Info.Announcement = string.Concat(Enumerable.Repeat("Glue is out. ", 20)));
        Settle();
        Press("More");
        Assert.ProperSuperset(Places().ToHashSet(), before.ToHashSet());

        Dictionary<string, float> Places() =>
            Chat.TableRect.Content.Object.Children.Where(static row => row.Active && row.Name.StartsWith("Message", StringComparison.Ordinal))
            .ToDictionary(static row => row.Name, static row => row.Rect.ToWorld(default).Y);
    }

    [Theory]
    [InlineData("r2_fire_warden_frost", "r2_fire_warden_frost")]
    [InlineData(ProfileConstants.NoSkin, "r2_fire_warden")]
    public void The_portrait_beside_a_message_wears_the_skin_of_the_writer_s_leader(string skin, string shown)
    {
        Open(new GuildChatSceneModel());
        var writer = Me.GetSocialBasicInfo()!.Clone();
        (writer.LeaderConfigHeroId, writer.LeaderSkinId) = ("r2_fire_warden", skin);
        var (view, symbols) = (new SceneObject("message", Chat.SceneObject, layout: true).Add<GuildChatMessageView>(), new TemplateSymbols());
        view.Setup(new(DateTimeUTC.Epoc, writer, "Boo!", ""), null, []);
        view.DeliverImplicits(symbols);
        Assert.Equal(shown, $"{symbols["guild.message.member.heroAssetId"]}");
    }

    [Theory]
    [InlineData(0.8f)]
    [InlineData(1.2f)]
    public void The_newest_message_stays_in_view_when_the_window_changes_its_height(float factor)
    {
        Say([.. Enumerable.Range(1, 60).Select(static line => $"Line {line}")]);
        Open(new GuildChatSceneModel());
        World.Screen.Height = (int)(World.Screen.Height * factor);
        Driver.Pass(0.2);
        Assert.Equal(0, Chat.TableRect.VerticalNormalizedPosition, 0.001);
        Assert.Contains("Line 60", Texts());
    }

    [Fact]
    public void The_tab_is_marked_while_messages_are_unread()
    {
        Open(new MainMenuSceneModel());
        Assert.False(Me.ShouldShowGuildBadge());
        Say("Is anybody there?");
        Assert.True(Me.ShouldShowGuildBadge());
        Open(new GuildChatSceneModel());
        Assert.False(Me.ShouldShowGuildBadge());
    }

    [Fact]
    public void Messages_from_while_the_game_was_closed_mark_the_tab_until_the_chat_opens()
    {
        Game.Server.Clock.Shift += TimeSpan.FromMinutes(5);
        WriteByMate("Is anybody there?");
        using var restarted = new TestGame(Game.Server, device: AuthManager.Instance.DeviceAuthToken.CachedDAT);
        using var entered = restarted.World.Enter();
        GameParts.AddTo(restarted.World);
        restarted.SignIn();
        Assert.True(Me.ShouldShowGuildBadge());
        SceneManager.Instance.PushScene(new GuildChatSceneModel());
        restarted.Driver.Settle();
        Assert.False(Me.ShouldShowGuildBadge());
    }

    [Fact]
    public void A_writer_whose_hero_a_release_has_removed_has_a_portrait()
    {
        WriteByMate("I was a lamp once.");
        Game.Change(static player => player.FindGuild()!.Chat[^1].Sender.LeaderConfigHeroId = "r3_light_lamp");
        Open(new GuildChatSceneModel());
        var face = Chat.TableRect.Object.GetAllBelow<HeroPortrait>().Single().Bust.Object.Need<Image>();
        Driver.Until(() => face.Picture is not null, "the portrait");
    }

    [Fact]
    public void Messages_leave_no_objects_behind()
    {
        var history = Data.GuildSettings.MaxChatDisplayHistory;
        Say([.. Enumerable.Range(0, history).Select(static line => $"Line {line}")]);
        Open(new GuildChatSceneModel());
        Pass(messages: 5);
        var objects = CountObjects();
        Pass(messages: 20);
        Assert.Equal(history, Me.AllGuildChatMessages.Count);
        Assert.InRange(CountObjects(), 0, objects + 5);

        int CountObjects() => World.Scenes.Sum(static scene => Count(scene.Root));
        static int Count(SceneObject root) => 1 + root.Children.Sum(Count);

        void Pass(int messages)
        {
            for (; messages > 0; messages--)
            {
                Say($"Only {messages} more.");
                Driver.Pass(1);
                Assert.Contains($"Only {messages} more.", Texts());
            }
        }
    }

    [Fact]
    public void Somebody_who_was_removed_meanwhile_gets_a_message_instead_of_a_restart()
    {
        Open(new GuildChatSceneModel());
        Game.Server.Change(state => state.Find(_mate)!.FindGuild()!.Remove(state.Find(Me.BasicInfo!.GamerId)!));
        Write("Hello?");
        Driver.Until(() => Shows("Not Possible") || !Me.InGuild, "the refusal");
        Assert.True(Shows("Not Possible"));
        Assert.Equal("Hello?", Chat.MessageField.Text);
        World.Type(Key.Escape);
        Settle();
        Assert.False(Shows("Not Possible"));
        Game.Poll();
        Settle();
        Assert.Equal(Scene.GuildLanding, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_chat_message_with_a_refused_word_stays_in_the_field_and_the_reason_is_shown()
    {
        Open(new GuildChatSceneModel());
        Write("The shit hits the fan");
        Assert.True(Shows("Some of these words can't be used here."));
        Assert.Equal("The shit hits the fan", Chat.MessageField.Text);
    }

    private void Write(string text)
    {
        Chat.MessageField.Text = text;
        Driver.Pass(0.6);
        World.Tap(Chat.ChatButton.Object);
        Settle();
    }

    private void Say(params string[] lines)
    {
        WriteByMate(lines);
        Game.Poll();
    }

    private void WriteByMate(params string[] lines) => Game.Server.Change(state =>
    {
        var mate = state.Find(_mate)!;
        foreach (var line in lines) mate.FindGuild()!.Chat.Add(new(mate.Game.Time, mate.Card, Guid.NewGuid().ToString()) { Message = line });
    });
}
