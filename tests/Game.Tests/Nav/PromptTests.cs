using QV.Protocol.Auth;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class PromptTests : ScreenTest
{
    [Theory]
    [InlineData("letter", true)]
    [InlineData("unillustrated", false)]
    public void A_tutorial_can_open_a_prompt_with_its_layout_and_picture(string id, bool hasPicture)
    {
        Open(id, hasPicture);
        Assert.True(Shows("Your letter"));
        Assert.Equal(hasPicture, Driver.Below<UserPrompt>().Single().ImageImage.Object.Active);
        Press("LATER");
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void Whoever_accepts_a_prompt_about_the_platforms_account_is_linked_to_it()
    {
        World.Provide<PlatformAccount>(new SignedInPlatform());
        Open("letter", hasPicture: true);
        Press("READ");
        Driver.Until(static () => !ModalManager.Instance.ModalIsActive, "the end of the prompt");
        Assert.True(AuthManager.Instance.LinkedAccounts.Value.IsAccountLinked(LinkedAccountType.GooglePlay));
    }

    [Fact]
    public void Prompts_that_the_player_cannot_follow_are_not_shown()
    {
        Assert.False(UserPromptModalModel.ClientCanShowPromptId("unknown"));
        Assert.False(UserPromptModalModel.ClientCanShowPromptId(Data.AndroidRatingSettings.UserPromptId));
    }

    private void Open(string id, bool hasPicture)
    {
        var like = Data.UserPrompts.Values.First();
        Data.UserPrompts[id] = new(id, Config.PromptType.LinkAccount, like.LayoutAssetId, Text("Your letter"), Text("Read it?"), Text("READ"), Text("LATER"),
            hasPicture ? like.ImageAssetId : "");
        Open(new MainMenuSceneModel());
        new SceneObject("lesson", SceneManager.Instance.SceneController!.SceneObject).Add(new PopUserPrompt { PromptId = id });
        Settle();

        static Config.LocalizedString Text(string english) => Config.LocalizedString.CreateString(english);
    }

    private sealed class SignedInPlatform : PlatformAccount
    {
        public override bool IsAvailable => true;
        public override void SignInForToken(Action<string> done) => done("juliet@example.org");
    }
}
