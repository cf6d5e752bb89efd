import { Component, type ReactNode } from "react";

/** Puts something else in the place of a view that fails, so that the rest stays. The root logs the fault. */
export class ErrorBoundary extends Component<{ fallback: ReactNode; children: ReactNode }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override render() {
    return this.state.failed ? this.props.fallback : this.props.children;
  }
}
