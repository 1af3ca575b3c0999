using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class CardCelebrationTests : ScreenTest
{
    private const string Hero = "hero/r1_dark_moth/1", Price = "currency/gold/200";

    [Fact]
    public void A_celebration_waits_for_its_screen_and_can_be_sped_up_only_while_it_runs()
    {
        var celebration = Celebrate(Hero);
        celebration.OnScrimPressedCallback();
        Assert.Equal((true, 1), (celebration.ReadyForAnimation, World.Clock.Rate));

        celebration.StartAnimation();
        Driver.Pass(0.1);
        celebration.OnScrimPressedCallback();
        Assert.Equal(10, World.Clock.Rate);
        Driver.Until(() => !ModalManager.Instance.ModalIsActive, "the end of the celebration");
        Assert.Equal(1, World.Clock.Rate);
    }

    [Fact]
    public void An_animation_can_return_to_normal_speed()
    {
        var celebration = Celebrate(Hero);
        celebration.StartAnimation();
        Driver.Pass(0.1);
        celebration.OnScrimPressedCallback();
        celebration.MainPanel.NeedBelow<CardCelebrationView>().Object.Add(new Machine
        {
            Graph = MachineGraph.Parse("""<Machine><State name="slow"><Call operation="RestoreSpeed"/></State></Machine>""")
        });
        Driver.Pass(0.1);
        Assert.Equal(1, World.Clock.Rate);
    }

    [Theory]
    [InlineData(true, Hero, Price)]
    [InlineData(false, Hero)]
    [InlineData(false, Hero, "")]
    public void The_price_starts_where_it_was_paid(bool isShown, params string[] input)
    {
        var view = Celebrate(input).MainPanel.NeedBelow<CardCelebrationView>();
        Assert.Equal(isShown, view.InputCardRoots[1].Active);
        var payment = view.InputCardRoots[1].GetAbove<CardFlight>()!;
        var place = World.Renderer.ToScreen(payment.Rect, payment.Rect.Box.Center);
        Assert.Equal((100f, 200f), (MathF.Round(place.X), MathF.Round(place.Y)));
    }

    [Fact]
    public void Animations_without_hero_cards_of_their_own_name_the_hero()
    {
        var hero = Me.Heroes!.Values.First();
        var slot = new SceneObject("slot", World.PersistentScene.Root, layout: true);
        var card = slot.Add(new TemplateAssetGenericCard { GenericCardId = CardCelebrationModalModel.CardOf(hero) });
        card.Setup(null, new LiteralTemplateSource(), card);
        Assert.Contains($"{hero.ConfigHero.Display}", slot.GetAllBelow<Label>().Select(static label => label.Text));
    }

    private CardCelebrationModalController Celebrate(params string[] input)
    {
        Open(new ActivityMapModel());
        var (asset, loader) = (Data.Assets[Data.HeroSettings.HeroBuybackAnimationAssetId], new AssetLoader("celebration"));
        loader.AddSync<ObjectTemplate>(asset);
        Driver.Until(() => loader.IsLoaded, "the animation");
        var place = new CardPlace(new(World.Screen.Width / 2f, World.Screen.Height / 2f), new(114, 148));
        var model = new CardCelebrationModalModel
        {
            RevealFxAssetLoader = loader,
            Animation = loader.GetSync<ObjectTemplate>(asset)!,
            InputPlace = place,
            OutputPlace = place
        };
        model.InputCards.AddRange(input);
        model.OutputCards.Add(Hero);
        model.CardPositionSizes.Add(new(new(100, 200), new(80, 40)));
        ModalManager.Instance.PushModal(model);
        Settle();
        return (CardCelebrationModalController)ModalManager.Instance.ModalController!;
    }
}
