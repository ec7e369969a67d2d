import './shell/kit/styles.css';
