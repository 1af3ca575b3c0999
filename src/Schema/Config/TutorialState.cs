namespace QV.Config;

public partial class TutorialState : IConfigSetup
{
    public List<TutorialState> Children { get; private set; } = [];
    public List<TutorialState> Ancestors { get; private set; } = [];

    /// <summary>The first state of the tutorial, or this state if the graph is circular.</summary>
    public TutorialState Root
    {
        get
        {
            var seen = new HashSet<TutorialState> { this };
            var next = new Queue<TutorialState>(seen);
            while (next.TryDequeue(out var state))
            {
                if (state.Ancestors.Count == 0) return state;
                foreach (var ancestor in state.Ancestors)
                    if (seen.Add(ancestor)) next.Enqueue(ancestor);
            }
            return this;
        }
    }

    public void Setup(Data data)
    {
        Children = [.. from transition in data.TutorialTransitions where transition.SourceId == TutorialId
            select data.TutorialStates[transition.DestinationId]];
        Ancestors = [.. from transition in data.TutorialTransitions where transition.DestinationId == TutorialId
            select data.TutorialStates[transition.SourceId]];
    }
}
