namespace Quorvik.Ostrim;

/// <summary>Stores events, and sends them in batches, oldest first. A batch is deleted when the service has accepted or refused it.</summary>
internal sealed class CustomEventReducer(string folder, StoredPrefs prefs, OstrimLog log) : IReducer
{
    private const int MaxStorageBytes = 10_000_000, MaxBatchBytes = 100_000, PollInterval = 10_000;

    private readonly CustomEventsBuffer _buffer = new(Path.Combine(folder, "customEventsBufferDir"), MaxStorageBytes, log);
    private readonly AtomicStructFile<DroppedEvents> _droppedEvents = new(Path.Combine(folder, "droppedEvents"), log);

    /// <summary>Reports lost events, until the service has got it, and how many they are.</summary>
    private (SDKBufferFull? Event, int Count) _lossReport;

    private sealed record DroppedEvents
    {
        public int Count { get; init; }
    }

    public IEnumerable<ICommand> Reduce(State state, IAction action)
    {
        IEnumerable<ICommand> commands = [];
        switch (action)
        {
            case InitializeAction:
                state.UnsentDroppedCustomEvents = _droppedEvents.Read()?.Count ?? 0;
                CountDropped(state, _buffer.LoadFromStorage());
                break;
            case SubmitCustomEventAction { CustomEvent: var customEvent }: Submit(state, customEvent); break;
            case SendCustomEventsAction { IsFirst: true } when state.CustomEventSendingState != CustomEventSendingState.NoneSentThisSession: break;
            case SendCustomEventsAction: commands = Send(state, action); break;
            case CustomEventsResponseAction { Response: var response }: commands = Handle(state, response); break;
            case ClearDataFileAction:
                _buffer.Clear();
                SetUnsentDropped(state, 0);
                _lossReport = default;
                break;
        }
        state.CustomEventsInBuffer = _buffer.Count;
        return commands;
    }

    private void Submit(State state, CustomEvent customEvent)
    {
        state.UpdateAttributionModelClientTimestamp();
        customEvent.AddClientDimensions(state.AttributionModel);
        customEvent.HasServerTimeOffset = state.ClientToServerTimeOffset is not null;
        customEvent.Sequence = prefs.CustomEventSequence = state.IncrementCustomEventSequenceNumber();
        CountDropped(state, _buffer.Append(customEvent));
        foreach (var name in customEvent.DiscardedDimensions ?? []) log.Warn($"The dimension {name} is reserved and won't be sent");
    }

    private void CountDropped(State state, int count)
    {
        if (count == 0) return;
        // Only once: with a full buffer, each event displaces another.
        if (state.DroppedCustomEvents == 0) log.Warn("Custom events buffer is full, older events dropped: {0}", count);
        state.DroppedCustomEvents += count;
        SetUnsentDropped(state, state.UnsentDroppedCustomEvents + count);
    }

    private void SetUnsentDropped(State state, int count)
    {
        if (count == state.UnsentDroppedCustomEvents) return;
        state.UnsentDroppedCustomEvents = count;
        _droppedEvents.Write(new() { Count = count });
    }

    private IEnumerable<ICommand> Send(State state, IAction action)
    {
        if (!state.IsRunning) return [];
        if (state.AttributionModel.UserId is null)
        {
            log.Info("Custom Events not sent because UserId is null");
            return [];
        }
        // A batch of the previous session may still be on its way.
        var batch = state.ClientToServerTimeOffset is { } offset && !_buffer.IsReading ? ReadBatch(state, offset) : [];
        if (batch.Count == 0)
        {
            state.CustomEventSendingState = CustomEventSendingState.ReadyToSendAgain;
            return [new DelayCommand(PollInterval, new SendCustomEventsAction("nothing to send"))];
        }
        log.Trace("Sending {0} custom events", batch.Count);
        state.CustomEventSendingState = CustomEventSendingState.SentAndWaitingForResponse;
        return [state.Post(OstrimApi.CustomEvent, new CustomEventRequest(state.Configuration.ApplicationId, batch),
            static response => new CustomEventsResponseAction(response), action)];
    }

    private List<CustomEvent> ReadBatch(State state, long offset)
    {
        var batch = _buffer.ReadEvents(MaxBatchBytes);
        foreach (var customEvent in batch)
        {
            if (!customEvent.HasServerTimeOffset) customEvent.ApplyServerOffsetTime(offset);
            if (!customEvent.HasUserId) customEvent.UpdateUserId(state.AttributionModel.UserId);
        }
        if (_lossReport.Event is null && state.UnsentDroppedCustomEvents > 0)
        {
            _lossReport = (new(state.UnsentDroppedCustomEvents), state.UnsentDroppedCustomEvents);
            state.UpdateAttributionModelClientTimestamp();
            _lossReport.Event.AddClientDimensions(state.AttributionModel);
            _lossReport.Event.Sequence = state.IncrementCustomEventSequenceNumber();
        }
        if (_lossReport.Event is { } report) batch.Add(report);
        return batch;
    }

    private IEnumerable<ICommand> Handle(State state, HttpResponse response)
    {
        if (response.Session == state.Session) state.CustomEventSendingState = CustomEventSendingState.ReadyToSendAgain;
        if (OstrimApi.IsStopStatusCode(response.StatusCode))
        {
            // The service has refused the key, not the events: they can be sent with the right one.
            _buffer.RollbackReadEvents();
            return [];
        }
        var isSettled = response.IsSuccess || OstrimApi.IsUnretryableErrorStatusCode(response.StatusCode);
        if (!isSettled)
        {
            _buffer.RollbackReadEvents();
            var delay = OstrimApi.DelayAfter(response.StatusCode);
            log.Warn("CustomEventsResponseAction: failed with response error: {0}, will try again in: {1}", response.StatusCode, delay);
            return [new DelayCommand(delay, new SendCustomEventsAction("error"))];
        }
        if (!response.IsSuccess) log.Error("CustomEventsResponseAction: Server returned permanent error: {0}, dropping events!", response.StatusCode);
        _buffer.CommitReadEvents();
        SetUnsentDropped(state, state.UnsentDroppedCustomEvents - _lossReport.Count);
        _lossReport = default;
        return [new DelayCommand(0, new SendCustomEventsAction("next batch"))];
    }
}
