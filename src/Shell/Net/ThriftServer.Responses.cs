using System.Collections;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

public sealed partial class ThriftServer
{
    public delegate void ResponseFinishedEventHandler(BaseResponse sender, ResponseFinishedEventArgs args);

    public sealed class ResponseFinishedEventArgs(Record? payload) : EventArgs
    {
        public Record? Payload => payload;
    }

    /// <summary>
    /// The pending response to a request. A routine can yield it to wait for its completion. It never completes if
    /// the game restarts meanwhile.
    /// </summary>
    public abstract class BaseResponse : IWait
    {
        private const float SpinnerDelay = 2;

        public event ResponseFinishedEventHandler? ResponseFinishedEvent;

        public bool Done { get; private set; }
        public Request Request { get; }
        public Record? PayloadBase { get; set; }
        public object? Spinner { get; private set; }

        /// <summary>
        /// Whether it completed without a payload, which happens for muted requests and those that return errors.
        /// </summary>
        public bool Failed => Done && PayloadBase is null;

        bool IWait.KeepWaiting => !Done;

        protected BaseResponse(Request request)
        {
            Request = request;
            if (!request.MuteError) Spinner = TransportScreens.Current.RequestSpinner(SpinnerDelay, "");
        }

        public virtual void MakeError(Error error) => throw new InvalidOperationException("BaseResponse can not return an error");

        /// <summary>
        /// Waits for the response, and blocks the screen and its modals meanwhile. Popups accept input, since the
        /// transport asks there whether to retry.
        /// </summary>
        /// <param name="text">Shown with the spinner, which appears after two seconds.</param>
        public IEnumerator Blocking(string text = "")
        {
            using var screen = BlockableEventSystem.Instance.SceneInputBlocker();
            using var modals = BlockableEventSystem.Instance.ModalInputBlocker();
            var spinner = TransportScreens.Current.RequestSpinner(SpinnerDelay, text);
            try { yield return this; }
            finally { TransportScreens.Current.SpinnerDone(spinner); }
        }

        public void Finish()
        {
            Done = true;
            TransportScreens.Current.SpinnerDone(Spinner);
            Spinner = null;
            ResponseFinishedEvent?.Invoke(this, new(PayloadBase));
        }
    }

    public sealed class Response<T>(Request request) : BaseResponse(request) where T : Record
    {
        public T? Payload
        {
            get => (T?)PayloadBase;
            set => PayloadBase = value;
        }
    }

    /// <summary>Check the error first when it is complete.</summary>
    public abstract class BaseResponseWithErrors(Request request) : BaseResponse(request)
    {
        public Error? Error { get; private set; }

        public override void MakeError(Error error) => Error = error;
    }

    public sealed class ResponseWithErrors<T>(Request request) : BaseResponseWithErrors(request) where T : Record
    {
        public T? Payload => (T?)PayloadBase;
    }
}
