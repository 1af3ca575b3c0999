using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The loading screen, shown until the first screen is known.</summary>
public sealed class LoadingSceneController : SceneController<LoadingSceneModel>
{
    private const float FadeTime = 0.1f, WordFadeTime = 0.5f, DotTime = 0.5f;

    /// <summary>The localised texts come from the server, but this word is needed before they arrive.</summary>
    private static readonly Dictionary<string, string> LoadingWords = new()
    {
        ["English"] = "Loading",
        ["French"] = "Chargement",
        ["German"] = "Wird geladen",
        ["Italian"] = "Caricamento",
        ["Korean"] = "로딩 중",
        ["Japanese"] = "読込中",
        ["Portuguese"] = "Carregando",
        ["Russian"] = "Загрузка",
        ["SimplifiedChinese"] = "正在加载",
        ["Spanish"] = "Cargando",
        ["Swedish"] = "Laddar",
        ["TraditionalChinese"] = "載入中",
        ["Turkish"] = "Yükleniyor",
    };

    private bool _canAnimateText = true;

    [Set] public required Label LoadingText { get; init; }
    [Set] public required Label EllipsisText { get; init; }

    /// <summary>Fades out when the screen closes.</summary>
    [Set] public required Group PanelTop { get; init; }

    protected override void OnFirstFrame()
    {
        foreach (var label in new[] { LoadingText, EllipsisText })
        {
            label.Color = label.Color.WithAlpha(0);
            label.FadeTo(1, WordFadeTime, Ease.InOut);
        }
        StartRoutine(AnimateLoadingTexts());
    }

    public override IEnumerator SetupLayout()
    {
        TutorialManager.Instance.ActivateInstances();
        yield break;
    }

    public override void ControllerDidAppear() => StartRoutine(ShowNextScene());

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        StopRoutines();
        yield return PanelTop.FadeTo(0, FadeTime, unscaled: true);
    }

    public override void BackButtonCallback() => StartupManager.Instance.QuitApp();

    private IEnumerator AnimateLoadingTexts()
    {
        for (var dots = 0; _canAnimateText; dots = (dots + 1) % 4)
        {
            LoadingText.Text = LoadingWords.GetValueOrDefault(LocalizationManager.ActiveLanguage) ?? LoadingWords["English"];
            EllipsisText.Text = new('.', dots);
            yield return Wait.Seconds(DotTime);
        }
    }

    private IEnumerator ShowNextScene()
    {
        if (Model.StartUpDelay > 0) yield return Wait.Seconds(Model.StartUpDelay);
        do yield return null;
        while (StartupManager.Instance is { IsSigningIn: true } or { IsStartupCompleted: false });
        if (StartupManager.Instance.SafeMode) SceneManager.Instance.PushScene(new SafeModeSceneModel());
        else
        {
            AudioManager.Instance.PlayTitleMusic();
            SceneManager.Instance.PushScene(World.Service<Features>().FirstScreen() ?? NavigationUtil.Need("MainMenu"));
        }
        _canAnimateText = false;
        Model.RemoveFromStack = true;
    }
}
