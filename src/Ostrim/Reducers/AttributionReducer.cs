namespace Quorvik.Ostrim;

/// <summary>Keeps what the service is told about device and user.</summary>
internal sealed class AttributionReducer : IReducer
{
    public IEnumerable<ICommand> Reduce(State state, IAction action)
    {
        switch (action)
        {
            case UpdateAttributionModelAction { AttributionModel: var update }: state.AttributionModel = state.AttributionModel.Merge(update); break;
            case ForgetUserAction: state.AttributionModel = state.AttributionModel with { UserId = null }; break;
            case SetUserIdAction { UserId: var user }:
                state.AttributionModel = state.AttributionModel with { UserId = user };
                yield return new DelayCommand(0, new SubmitCustomEventAction(new PlayerUserID()));
                if (state is { IsRunning: true, CustomEventSendingState: CustomEventSendingState.NoneSentThisSession })
                    yield return new DelayCommand(0, new SendCustomEventsAction("setUserId", IsFirst: true));
                break;
        }
    }
}
