import { Component, type ReactNode } from "react";

interface ErrorBoundaryProps {
  readonly fallback: ReactNode;
  readonly children: ReactNode;
  /** What the view shows. After a failure, it is tried again with the next one. */
  readonly subject?: unknown;
}

/** Puts something else in the place of a view that fails, so that the rest stays. The root logs the fault. */
export class ErrorBoundary extends Component<ErrorBoundaryProps> {
  override state = { failed: false, subject: this.props.subject };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  static getDerivedStateFromProps({ subject }: ErrorBoundaryProps, state: { subject?: unknown }) {
    return subject === state.subject ? null : { failed: false, subject };
  }

  override render() {
    return this.state.failed ? this.props.fallback : this.props.children;
  }
}
