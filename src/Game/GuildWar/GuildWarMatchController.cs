using System.Collections;

namespace QV;

/// <summary>A screen about one match. It closes if the server no longer has the match.</summary>
public abstract class GuildWarMatchController<T> : SceneController<T> where T : GuildWarMatchModel
{
    private bool _isRefused;

    protected GuildWarMatchDetails Match => Model.MatchDetails;

    public override IEnumerator SetupAssetDependencies()
    {
        if (Model.DetailsResponse is not { } response) yield break;
        yield return response;
        Match.SetWithResponse(response.Payload);
        (Model.DetailsResponse, _isRefused) = (null, response.Payload is null);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (_isRefused) SceneManager.Instance.PopScene();
        else ShowMatch();
        yield break;
    }

    protected abstract void ShowMatch();
}
