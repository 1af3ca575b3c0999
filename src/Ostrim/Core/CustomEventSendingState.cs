namespace Quorvik.Ostrim;

internal enum CustomEventSendingState { NoneSentThisSession, SentAndWaitingForResponse, ReadyToSendAgain }
